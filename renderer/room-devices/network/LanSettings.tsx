import { lateDialog } from '../../components/Late/late'
import type { SettingInputProps } from '../../components/Setting/input'
import { ConfigureButton } from '../compound/ConfigureButton'

const LanSettingsModal = lateDialog(
  async () => (await import('./LanSettingsModal')).LanSettingsModal,
  ({ closeModal }) => closeModal,
)

export const LanSettings = (props: SettingInputProps<never>) => <ConfigureButton {...props} Dialog={LanSettingsModal} />
