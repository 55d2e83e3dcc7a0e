import { useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { DEVICE_SETTING_SHOW_FTC } from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import { clearFtcDeviceInfo, postponeRestart } from '#shared/slices/ftc'
import { Button } from '../../components/Button/Button'
import { readDeviceSetting } from '../../ocs/requests'
import { RestartOnApplyModal } from '../../room-devices/network/RestartOnApplyModal'
import { hasFactoryPassword } from '../../room-devices/password/passwords'
import { useAppDispatch, useAppSelector } from '../../state'
import { DevicePicture } from '../devices/DevicePicture'
import { ImportModal } from './ImportModal'
import { useIsHere, useSteps } from './steps'
import { StepHeading, WizardFrame, wizardPage, type WizardStepProps } from './WizardStep'
import styles from './wizard.module.css'

/** How far an import has come. An overdue device has been away for longer than a restart takes. */
type Import = 'choosing' | 'imported' | 'postponed' | 'restarting' | 'away' | 'overdue' | 'back'

const LONGEST_RESTART_MS = 5 * 60_000
/** A device needs a moment to notice that it is no longer new. */
const NOTICES_WITHIN_MS = 10_000
const READ_EVERY_MS = 1000

/** Whether a device needs nothing more, since a configuration has brought it a password too. */
async function isSetUp(deviceId: string, isWanted: () => boolean): Promise<boolean> {
  if (await hasFactoryPassword(deviceId)) return false
  const end = Date.now() + NOTICES_WITHIN_MS
  while (isWanted() && Date.now() < end) {
    const isNew = await readDeviceSetting(deviceId, DEVICE_SETTING_SHOW_FTC)
    if (readFlag(isNew) === false) return true
    await new Promise((resolve) => setTimeout(resolve, READ_EVERY_MS))
  }
  return false
}

export const FTCBeginSetup = wizardPage(function BeginSetupStep({ device }: WizardStepProps) {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const { deviceId, deviceType, productName } = device
  const { goTo } = useSteps(deviceId)
  useEffect(() => void dispatch(clearFtcDeviceInfo({ deviceId })), [dispatch, deviceId])

  const [progress, setProgress] = useState<Import>()
  const isHere = useIsHere(deviceId)
  const isAway = progress === 'away' || progress === 'overdue'
  if (progress === 'restarting' && !isHere) setProgress('away')
  if (isAway && isHere) setProgress('back')
  useEffect(() => {
    if (progress !== 'away') return
    const timer = setTimeout(() => setProgress('overdue'), LONGEST_RESTART_MS)
    return () => clearTimeout(timer)
  }, [progress])

  const isDescribed = useAppSelector((state) => state.devicesReducer.describedDevices[deviceId] === true)
  const goesOn = isDescribed && (progress === 'postponed' || progress === 'back')
  const goOn = useEffectEvent(goTo)
  useEffect(() => {
    if (!goesOn) return
    // Who has gone on alone, or left, isn't fetched.
    let isWanted = true
    void isSetUp(deviceId, () => isWanted).then((isDone) => isWanted && goOn(isDone ? 'setup-complete' : 'device-info'))
    return () => void (isWanted = false)
  }, [goesOn, deviceId])

  function postpone() {
    dispatch(postponeRestart({ deviceId }))
    setProgress('postponed')
  }

  return (
    <WizardFrame device={device} step="GET_STARTED" hasHeading isRestarting={progress === 'away'}>
      <div className={styles.welcome}>
        <StepHeading level={1}>
          {t('DETAIL.FTC_GET_STARTED.WELCOME_TO')} {productName}
        </StepHeading>
        <DevicePicture device={device} isAway={!isHere} ring="device-card" className={styles.picture} />
        <p role="status">
          {t(progress === 'away' || progress === 'back' ? 'DFU.STATUS.REBOOTING_DEVICE' : 'DETAIL.FTC_GET_STARTED.SETUP_REQUIRED')}
        </p>
        <Button variant="primary" disabled={!isHere} onClick={() => goTo('device-info')}>
          {t('DETAIL.FTC_GET_STARTED.BEGIN_SETUP')}
        </Button>
        {deviceType === 'Camera' && (
          <Button variant="link" disabled={!isHere} onClick={() => setProgress('choosing')}>
            {t('DETAIL.FTC_GET_STARTED.MODAL.TITLE')}
          </Button>
        )}
      </div>
      {progress === 'choosing' && (
        <ImportModal device={device} onClose={() => setProgress(undefined)} onDone={() => setProgress('imported')} />
      )}
      {progress === 'imported' && (
        <RestartOnApplyModal
          id="restart-after-import"
          deviceId={deviceId}
          title={t('DeviceSettings.RESTART_DEVICE.TITLE')}
          confirm_message={t('DETAIL.FTC_GET_STARTED.MODAL.RESTART_MESSAGE')}
          onClose={postpone}
          onRestart={() => setProgress('restarting')}
        >
          <p>{t('DETAIL.FTC_GET_STARTED.MODAL.PASSWORD_AFTER_RESTART')}</p>
        </RestartOnApplyModal>
      )}
    </WizardFrame>
  )
})
