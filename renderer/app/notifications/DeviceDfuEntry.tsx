import { useTranslation } from 'react-i18next'
import { setChargeCaseNotificationDismissed } from '#shared/slices/appSettings'
import { type DeviceRecord, updateAcknowledgedUpdate } from '#shared/slices/devices'
import { selectDeviceDfuStatus } from '../../devices/selectors'
import { MarkedText } from '../../i18n/MarkedText'
import { scheduleDfuExecution } from '../../ocs/requests'
import { useAppDispatch, useAppSelector } from '../../state'
import { getDfuStatusInfo } from '../../updates/status'
import { getDfuWarnings } from '../../updates/warnings'
import { ChargeCaseDfuSuggestion } from './ChargeCaseDfuSuggestion'
import { DfuEntry } from './DfuEntry'
import { selectListedOffer } from './offered-updates'
import { usePrerequisiteError } from './usePrerequisiteError'

/** The firmware on offer for one device and, for earbuds with a charge case, a reminder to update the case too. */
export function DeviceDfuEntry({ device }: { device: DeviceRecord }) {
  const { deviceId, productName } = device
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const offer = useAppSelector((state) => selectListedOffer(state, device))
  const dismissedVersion = useAppSelector((state) => state.appSettingsReducer.dismissedChargeCaseNotifications[deviceId])
  const { isInProgress, progressValue, phase, message } = getDfuStatusInfo(
    useAppSelector((state) => selectDeviceDfuStatus(state, deviceId)),
    t,
  )
  const prerequisiteError = usePrerequisiteError(offer?.statuses ?? [])
  if (!offer) return null
  const { statuses } = offer
  const version = offer.version ?? ''
  const hasChargeCase = Boolean(device.peerDevices?.chargeCase?.tolmeSerialNumber)
  const showsSuggestion = hasChargeCase && dismissedVersion !== version

  return (
    <>
      <DfuEntry
        productName={productName}
        version={version}
        dfuInProgress={isInProgress}
        progressValue={progressValue}
        dfuPhase={phase}
        statusMessage={message}
        prerequisiteError={prerequisiteError}
        hideBorder={showsSuggestion}
        doUpdate={() => scheduleDfuExecution(deviceId, undefined, version)}
        hideUpdate={() => dispatch(updateAcknowledgedUpdate({ component: deviceId, version }))}
      >
        <ul>
          {getDfuWarnings(device, statuses).map((warning, index) => (
            <li key={index}>
              <MarkedText i18nKey={warning} values={{ device_name: productName }} components={{ bold: <strong /> }} />
            </li>
          ))}
        </ul>
      </DfuEntry>
      {showsSuggestion && (
        <ChargeCaseDfuSuggestion
          productName={productName}
          onDismiss={() => dispatch(setChargeCaseNotificationDismissed({ deviceId, dfuVersion: version }))}
        />
      )}
    </>
  )
}
