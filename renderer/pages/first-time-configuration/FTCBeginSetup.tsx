import { useEffect, useEffectEvent, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { PASSWORD_FTC_DEFAULT } from '#shared/constants/passwords'
import { clearFtcDeviceInfo } from '#shared/slices/ftc'
import { Button } from '../../components/Button/Button'
import { isUnanswered } from '../../ocs/requests'
import { RestartOnApplyModal } from '../../room-devices/network/RestartOnApplyModal'
import { logIn } from '../../room-devices/password/change-password'
import { useAppDispatch } from '../../state'
import { DevicePicture } from '../devices/DevicePicture'
import { ImportModal } from './ImportModal'
import { useIsHere, useSteps } from './steps'
import { StepHeading, WizardFrame, wizardPage, type WizardStepProps } from './WizardStep'
import styles from './wizard.module.css'

type Import = 'choosing' | 'imported' | 'restarting' | 'away'

export const FTCBeginSetup = wizardPage(function BeginSetupStep({ device }: WizardStepProps) {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const { deviceId, deviceType, productName } = device
  const { goTo } = useSteps(deviceId)
  useEffect(() => void dispatch(clearFtcDeviceInfo({ deviceId })), [dispatch, deviceId])

  const [progress, setProgress] = useState<Import>()
  const isHere = useIsHere(deviceId)
  if (progress === 'restarting' && !isHere) setProgress('away')
  const isBack = progress === 'away' && isHere

  /** A configuration may bring a password, but needn't. */
  async function goOn() {
    setProgress(undefined)
    const login = await logIn(deviceId, PASSWORD_FTC_DEFAULT)
    goTo(login.status || isUnanswered(login) ? 'device-info' : 'setup-complete')
  }
  const returned = useEffectEvent(() => void goOn())
  useEffect(() => {
    if (isBack) returned()
  }, [isBack])

  return (
    <WizardFrame device={device} step="GET_STARTED" hasHeading isRestarting={progress === 'away'}>
      <div className={styles.welcome}>
        <StepHeading level={1}>
          {t('DETAIL.FTC_GET_STARTED.WELCOME_TO')} {productName}
        </StepHeading>
        <DevicePicture device={device} isAway={!isHere} ring="device-card" className={styles.picture} />
        <p role="status">{t(progress === 'away' ? 'DFU.STATUS.REBOOTING_DEVICE' : 'DETAIL.FTC_GET_STARTED.SETUP_REQUIRED')}</p>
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
          onClose={() => void goOn()}
          onRestart={() => setProgress('restarting')}
        />
      )}
    </WizardFrame>
  )
})
