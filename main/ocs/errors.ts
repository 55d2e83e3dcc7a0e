import { log } from '#shared/log'
import type { Incoming } from '#shared/ocs/messages'
import { updateServiceLatestError } from '#shared/slices/serviceError'
import type { AppStore } from '#shared/store/store'

/** The `code` of the service's "Error" messages. */
export const OcsErrorCode = {
  Unknown: -1,
  MtrOnboardingFailed: 1000,
  MtrOnboardingResetFailed: 1001,
  MtrOnboardedMessageHandlerFailed: 1002,
  MtrOnboardedMethodSelectedHandlerFailed: 1003,
  MtrOnboardingStatusReadingFailed: 1004,
  MtrOnboardingStatusChangingFailed: 1005,
  SendingOrvelMessageFailed: 2000,
  SendingInitMessageFailed: 2001,
  RegisteringApplicationDeviceFailed: 2002,
  InitializingDeviceClientFailed: 2003,
  DisconnectedFromOrvelCloud: 2004,
  PreparingForDfuFailed: 3001,
  ReadingFromGraphQlTimeout: 4001,
  ReadingRulesJsonDocumentForFirmwareVersionFromGraphQlFailed: 4002,
  ExceptionThrownDuringGraphQlRequest: 4003,
  SettingValueReadFailed: 4004,
} as const
export type OcsErrorCode = (typeof OcsErrorCode)[keyof typeof OcsErrorCode]

export type ErrorSubscriber = (message: string, source: string) => void

/** Keeps the service's latest error in the state, and calls those who subscribed to its code. */
export class OcsErrorHandler {
  private readonly subscribers = new Map<number, ErrorSubscriber[]>()

  constructor(private readonly store: AppStore) {}

  subscribe(code: OcsErrorCode, callback: ErrorSubscriber): void {
    this.subscribers.set(code, [...(this.subscribers.get(code) ?? []), callback])
  }

  handleError(error: Incoming<'Error'>): void {
    log.error(`[OCSWrapper] Error: ${error.message} (code ${error.code}, source ${error.source})`)
    this.store.dispatch(updateServiceLatestError(error))
    for (const callback of this.subscribers.get(error.code) ?? []) callback(error.message, error.source)
  }
}
