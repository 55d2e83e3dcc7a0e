import { exposedBridgeDouble } from './double'

if ('window' in globalThis) Object.assign(globalThis, { hostBridge: exposedBridgeDouble })
