import { selectQRCodeDownloadMobileAppDontShowAgain } from '#shared/app-settings/selectors'
import { useAppSelector } from '../../state'

/** Whether to invite to the mobile application. Closing the invitation in one place closes it everywhere. */
export const useQrNotificationVisible = (): boolean => !useAppSelector(selectQRCodeDownloadMobileAppDontShowAgain)
