import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import { clearFtcDeviceInfo } from '#shared/slices/ftc'
import { Button } from '../../components/Button/Button'
import { RestartOnApplyModal } from '../../room-devices/network/RestartOnApplyModal'
import { useAppDispatch } from '../../state'
import { DevicePicture } from '../devices/DevicePicture'
import { ImportModal } from './ImportModal'
import { useIsHere, useSteps } from './steps'
import { useImport } from './useImport'
import { StepHeading, WizardFrame, wizardPage, type WizardStepProps } from './WizardStep'
import styles from './wizard.module.css'

export const FTCBeginSetup = wizardPage(function BeginSetupStep({ device }: WizardStepProps) {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const { deviceId, deviceType, productName } = device
  const { goTo } = useSteps(deviceId)
  const isHere = useIsHere(deviceId)
  const { progress, setProgress, postpone } = useImport(deviceId, goTo)
  const isRestarting = progress === 'restarting' || progress === 'away' || progress === 'back'
  const isLocked = !isHere || isRestarting
  useEffect(() => void dispatch(clearFtcDeviceInfo({ deviceId })), [dispatch, deviceId])

  return (
    <WizardFrame device={device} step="GET_STARTED" hasHeading isRestarting={progress === 'away'}>
      <div className={styles.welcome}>
        <StepHeading level={1}>
          {t('DETAIL.FTC_GET_STARTED.WELCOME_TO')} {productName}
        </StepHeading>
        <DevicePicture device={device} isAway={!isHere} ring="device-card" className={styles.picture} />
        <p role="status">{t(isRestarting ? 'DFU.STATUS.REBOOTING_DEVICE' : 'DETAIL.FTC_GET_STARTED.SETUP_REQUIRED')}</p>
        <Button variant="primary" disabled={isLocked} onClick={() => goTo('device-info')}>
          {t('DETAIL.FTC_GET_STARTED.BEGIN_SETUP')}
        </Button>
        {deviceType === 'Camera' && (
          <Button variant="link" disabled={isLocked} onClick={() => setProgress('choosing')}>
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
          <p className={styles.note}>{t('DETAIL.FTC_GET_STARTED.MODAL.PASSWORD_AFTER_RESTART')}</p>
        </RestartOnApplyModal>
      )}
    </WizardFrame>
  )
})
