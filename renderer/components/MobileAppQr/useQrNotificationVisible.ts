import { selectQRCodeDownloadMobileAppDontShowAgain } from '#shared/app-settings/selectors'
import { useAppSelector } from '../../state'

/** The invitation to the mobile application shows until the user closes it, in whichever place. */
export const useQrNotificationVisible = (): boolean => !useAppSelector(selectQRCodeDownloadMobileAppDontShowAgain)
