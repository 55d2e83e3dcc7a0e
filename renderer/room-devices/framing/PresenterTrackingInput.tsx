import { lateDialog } from '../../components/Late/late'
import type { SettingInputProps } from '../../components/Setting/input'
import { ConfigureButton } from '../compound/ConfigureButton'

const PresenterTrackingModal = lateDialog(
  async () => (await import('./PresenterTrackingModal')).PresenterTrackingModal,
  ({ closeModal }) => closeModal,
)

export const PresenterTrackingInput = (props: SettingInputProps<never>) => (
  <ConfigureButton {...props} id="presenter-tracking-configure-button" Dialog={PresenterTrackingModal} />
)
