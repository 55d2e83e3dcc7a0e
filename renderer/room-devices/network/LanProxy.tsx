import { lateDialog } from '../../components/Late/late'
import type { SettingInputProps } from '../../components/Setting/input'
import { ConfigureButton } from '../compound/ConfigureButton'

const LanProxyModal = lateDialog(
  async () => (await import('./LanProxyModal')).LanProxyModal,
  ({ closeModal }) => closeModal,
)

export const LanProxy = (props: SettingInputProps<never>) => <ConfigureButton {...props} Dialog={LanProxyModal} />
