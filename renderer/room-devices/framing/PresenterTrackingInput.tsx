import { lazy, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../../components/Button/Button'
import { classes } from '../../components/classes'
import type { SettingInputProps } from '../../components/Setting/input'

const PresenterTrackingModal = lazy(async () => ({ default: (await import('./PresenterTrackingModal')).PresenterTrackingModal }))

const BUTTON_ID = 'presenter-tracking-configure-button'

export function PresenterTrackingInput({ disabled, ariaLabelledBy }: SettingInputProps<never>) {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  return (
    <>
      <Button
        variant="link"
        id={BUTTON_ID}
        aria-labelledby={classes(ariaLabelledBy, BUTTON_ID)}
        disabled={disabled}
        onClick={() => setOpen(true)}
      >
        {t('BUTTONS.CONFIGURE')}
      </Button>
      <Suspense>{isOpen && <PresenterTrackingModal closeModal={() => setOpen(false)} />}</Suspense>
    </>
  )
}
