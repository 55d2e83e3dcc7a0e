import { DFUCloudStatus } from '#shared/constants/updates'
import { translate } from '#shared/i18n/i18n'
import { SYSTEM_NOTIFICATIONS } from '#shared/notifications/system-notifications'
import type { AvailableSoftwareUpdateRecord } from '#shared/slices/devices'
import type { RootState } from '#shared/store/store'
import { SystemNotifier } from './system-notifier'

type Offer = AvailableSoftwareUpdateRecord

/** Tells the user once of each newer version of the application. */
export class AppSoftwareUpdateNotifier extends SystemNotifier<Offer> {
  protected getInputState(state: RootState): Offer | null {
    return state.appSettingsReducer.availableAppSoftwareUpdate
  }

  protected getNotifierState(offer: Offer): Offer | null {
    return offer.availableVersion === this.cachedState?.availableVersion ? null : offer
  }

  protected updateNotifications({ availableVersion, statuses }: Offer): void {
    if (!statuses.includes(DFUCloudStatus.AvailableFirmwareVersionHigher)) return
    const notification = SYSTEM_NOTIFICATIONS.SOFTWARE_UPDATE_AVAILABLE
    this.pendingNotifications.push({ ...notification, body: translate(notification.body, { build: availableVersion }) })
  }
}
