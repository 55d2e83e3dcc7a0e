import { useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { log } from '#shared/log'
import { Button } from '../../../components/Button/Button'
import { SoftwareUpdateModal } from '../../../components/DfuDialogs/SoftwareUpdateModal'
import { useFocusAfter } from '../../../components/focus'
import type { SettingInputProps } from '../../../components/Setting/input'
import { SelectInput } from '../../../components/Setting/SelectInput'
import styles from './inputs.module.css'

/** A list for choices that need a firmware update, such as the language. The user has to apply and confirm them. */
export function SelectInputWithModal(props: SettingInputProps<string>) {
  const { setting, internalState, changeCallback, disabled } = props
  const { t } = useTranslation()
  const [pending, setPending] = useState<string>()
  const [isAsking, setIsAsking] = useState(false)
  // The list takes the focus when the buttons disappear after the choice.
  const list = useRef<HTMLSelectElement>(null)
  useFocusAfter(pending !== undefined, list)

  const say = (text: string) => log.info(`[SelectInputWithModal] ${setting.id}: ${text}`)
  function drop() {
    say('choice dropped')
    setIsAsking(false)
    setPending(undefined)
  }
  function choose(value: string | undefined) {
    say('choice pending')
    setPending(value === internalState ? undefined : value)
  }
  function ask() {
    say('confirmation opened')
    setIsAsking(true)
  }
  function send() {
    say('choice sent')
    changeCallback(pending)
    setIsAsking(false)
    setPending(undefined)
  }

  return (
    <div className={styles.steps}>
      <SelectInput {...props} ref={list} internalState={pending ?? internalState} changeCallback={choose} />
      {pending !== undefined && (
        <div className={styles.buttons}>
          <Button onClick={drop}>{t('BUTTONS.CANCEL')}</Button>
          <Button variant="primary" disabled={disabled} onClick={ask}>
            {t('BUTTONS.APPLY')}
          </Button>
        </div>
      )}
      <SoftwareUpdateModal open={isAsking} title={t('DFU.UPDATE_LANGUAGE')} deviceType="Headset" onOk={send} onClose={drop} />
    </div>
  )
}
