import { useState } from 'react'
import { useTranslation } from 'react-i18next'
import { selectCallInProgress, selectDeviceDfuStatus } from '#shared/devices/selectors'
import { log } from '#shared/log'
import { scheduleDfuExecution } from '#shared/ocs/requests'
import type { DeviceRecord } from '#shared/slices/devices'
import { getDfuStatusInfo, showDfuPercentage } from '#shared/updates/status'
import { Button } from '../../components/Button/Button'
import { DfuPrerequisiteError } from '../../components/DfuDialogs/DfuPrerequisiteError'
import { SoftwareUpdateModal } from '../../components/DfuDialogs/SoftwareUpdateModal'
import { UploadCustomSoftwareModal } from '../../components/DfuDialogs/UploadCustomSoftwareModal'
import { DfuProgressBar } from '../../components/DfuProgressBar/DfuProgressBar'
import { Tooltip } from '../../components/Tooltip/Tooltip'
import { FILES_FILTER_ZIP } from '../../files'
import { useAppSelector } from '../../state'
import styles from './Panels.module.css'

const fileName = (path: string) => path.split(/[/\\]/).at(-1)

/** Puts firmware that support handed out onto the device. */
export function CustomFirmwareUpload({ device }: { device: DeviceRecord }) {
  const { t } = useTranslation()
  const { deviceId, productName, deviceType } = device
  const isCallInProgress = useAppSelector(selectCallInProgress)
  const status = useAppSelector((state) => state.devicesReducer.deviceDFUStatuses[deviceId])
  const progress = getDfuStatusInfo(
    useAppSelector((state) => selectDeviceDfuStatus(state, deviceId)),
    t,
  )
  const [question, setQuestion] = useState<'which file' | 'sure'>()
  const [file, setFile] = useState('')

  function forget() {
    setQuestion(undefined)
    setFile('')
  }
  // Somebody else was quicker.
  if (question && progress.isInProgress) forget()

  function choose() {
    log.info('DFU update initiated')
    setQuestion('which file')
  }

  function startUpdate() {
    forget()
    scheduleDfuExecution(deviceId, file).catch((error: unknown) => log.error(`Failed to update device ${deviceId}:`, error))
  }

  return (
    <div className={styles.upload}>
      <DfuPrerequisiteError status={status} deviceName={productName}>
        {({ isDisabled, prerequisiteTooltipContent }) => (
          <Tooltip
            content={isCallInProgress ? t('DFU.PREREQUISITE_LABELS.CallInProgressError') : prerequisiteTooltipContent}
            placement="top"
          >
            <Button disabled={isDisabled || progress.isInProgress} onClick={choose}>
              {t('DEVICE_INFO_LOGS.UPLOAD_CUSTOM_SOFTWARE')}
            </Button>
          </Tooltip>
        )}
      </DfuPrerequisiteError>
      {progress.isInProgress && (
        <>
          <DfuProgressBar
            type="device-card-small"
            progress={progress.progressValue}
            showPercentage={showDfuPercentage(progress, device)}
            dfuPhase={progress.phase}
          />
          {progress.message}
        </>
      )}
      <UploadCustomSoftwareModal
        id="upload-custom-software-modal"
        open={question === 'which file'}
        selectedFile={file}
        setSelectedFile={setFile}
        fileFilters={[FILES_FILTER_ZIP]}
        onCancel={forget}
        onUpload={() => setQuestion('sure')}
      />
      <SoftwareUpdateModal open={question === 'sure'} title={fileName(file)} deviceType={deviceType} onCancel={forget} onOk={startUpdate} />
    </div>
  )
}
