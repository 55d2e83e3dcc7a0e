import type { Device } from '../device'
import type { Engine } from '../engine'
import { noticeSetup } from './administration'
import { describeConfiguration, startConfiguration } from './configuration'
import { adjustMonitor } from './monitor'
import { startProxy } from './proxy'
import { reconnect } from './wifi'
import { negotiate, settleLink } from './wired'

/** Prepares a device as if it had long been running, so that its wired network is connected at once. */
export function settle(engine: Engine, device: Device): void {
  describeConfiguration(device)
  settleLink(engine, device)
}

/** Starts a device: applies the settings that have waited for this, and connects it to its networks. */
export function start(engine: Engine, device: Device): void {
  device.wrongPasswords = 0
  startConfiguration(device)
  describeConfiguration(device)
  adjustMonitor(device)
  startProxy(engine, device)
  negotiate(engine, device)
  reconnect(engine, device)
  noticeSetup(engine, device)
}
