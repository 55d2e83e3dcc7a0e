import { lateDialog } from '../../components/Late/late'
import type { SettingInputProps } from '../../components/Setting/input'
import { ToggleInput } from '../../components/Setting/ToggleInput'
import { ConfigureButton } from '../compound/ConfigureButton'

const VexoPerimeterModal = lateDialog(async () => (await import('./VexoPerimeterModal')).VexoPerimeterModal)

export function VexoPerimeterInput(props: SettingInputProps<boolean>) {
  const { setting, internalState: isEnabled, disabled, ariaLabelledBy } = props
  return (
    <>
      {/* The button is only hidden, so that its dialog stays open when somebody else switches the perimeter off. */}
      <span hidden={!isEnabled}>
        <ConfigureButton
          id="vexo-perimeter-configure-button"
          variant="link"
          setting={setting}
          disabled={disabled}
          ariaLabelledBy={ariaLabelledBy}
          Dialog={VexoPerimeterModal}
        />
      </span>
      <ToggleInput {...props} />
    </>
  )
}
