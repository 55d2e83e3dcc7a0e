import type { Protocol } from '../../node_modules/playwright-core/types/protocol'

export type { Protocol }
export type Command = keyof Protocol.CommandParameters
export type Params<C extends Command> = Protocol.CommandParameters[C]
export type Result<C extends Command> = Protocol.CommandReturnValues[C]
export type Events = Protocol.EventMap
