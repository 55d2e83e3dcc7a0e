import { lazy, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'
import { classes } from '../../components/classes'
import type { SettingInputProps } from '../../components/Setting/input'
import { ToggleInput } from '../../components/Setting/ToggleInput'

const VexoPerimeterModal = lazy(async () => ({ default: (await import('./VexoPerimeterModal')).VexoPerimeterModal }))

const BUTTON_ID = 'vexo-perimeter-configure-button'

export function VexoPerimeterInput(props: SettingInputProps<boolean>) {
  const { internalState: isEnabled, disabled, ariaLabelledBy } = props
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      {isEnabled && (
        <Button
          variant="link"
          id={BUTTON_ID}
          aria-labelledby={classes(ariaLabelledBy, BUTTON_ID)}
          disabled={disabled}
          onClick={() => setOpen(true)}
        >
          {t('BUTTONS.CONFIGURE')}
        </Button>
      )}
      <ToggleInput {...props} />
      <Suspense>{isOpen && <VexoPerimeterModal closeModal={() => setOpen(false)} />}</Suspense>
    </>
  )
}
