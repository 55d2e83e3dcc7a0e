import { useTranslation } from 'react-i18next'
import { Button } from '../../../components/Button/Button'
import { ConfirmModal } from '../../../components/Modal/ConfirmModal'
import type { SettingInputProps } from '../../../components/Setting/input'
import { useSettingTranslation } from '../../../components/Setting/texts'
import { useQuestion } from '../../../components/useQuestion'

/** A button that carries out an action. If the setting's texts contain a question, the user has to confirm first. */
export function ButtonInput({ id, setting, changeCallback, disabled, ariaDescribedBy }: SettingInputProps<boolean>) {
  const { t } = useTranslation()
  const { settingName, buttonText } = useSettingTranslation(setting)
  const question = t(`${setting.textKey}.confirmMessage`, { defaultValue: '' })
  const [isAsking, setIsAsking] = useQuestion(!disabled)

  function confirm() {
    setIsAsking(false)
    changeCallback(true)
  }

  return (
    <>
      <Button
        id={id}
        disabled={disabled}
        aria-describedby={ariaDescribedBy}
        onClick={() => (question ? setIsAsking(true) : changeCallback(true))}
      >
        {buttonText}
      </Button>
      {isAsking && <ConfirmModal title={settingName} description={question} onOk={confirm} onClose={() => setIsAsking(false)} />}
    </>
  )
}
