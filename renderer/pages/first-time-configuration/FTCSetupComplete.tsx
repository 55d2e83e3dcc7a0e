import { useEffect } from 'react'
import { useTranslation } from 'react-i18next'
import {
  DEVICE_SETTING_DEVICE_INFO,
  DEVICE_SETTING_DEVICE_INFO_PROVISION_STATUS as PROVISION_STATUS,
  DEVICE_SETTING_SHOW_FTC,
} from '#shared/constants/device-settings'
import { memberOf, readFlag, readText } from '#shared/device-settings/values'
import { Illustration } from '../../components/Illustration/Illustration'
import { usePolledSetting } from '../../device-settings/usePolledSetting'
import { useReportedSetting } from '../../device-settings/useReportedSetting'
import { getDeviceSetting } from '../../ocs/requests'
import { useAppSelector } from '../../state'
import { DevicePicture } from '../devices/DevicePicture'
import { confetti } from './confetti'
import { FTCNavigationBar } from './FTCNavigationBar'
import { useLastKnown, useSteps } from './steps'
import { useConnections } from './useConnections'
import { StepHeading, WizardFrame, wizardPage, type WizardStepProps } from './WizardStep'
import styles from './wizard.module.css'

const CHANGES_EVERY_MS = 2000
const FAILURES = ['FAILURE', 'UNREACHABLE']

/** The last step. Tells that the device can be used, and what hasn't been set up yet. */
export const FTCSetupComplete = wizardPage(function CompleteStep({ device }: WizardStepProps) {
  const { t } = useTranslation()
  const { deviceId, productName } = device
  const { goTo, leave } = useSteps(deviceId)
  const isDescribed = useAppSelector((state) => state.devicesReducer.describedDevices[deviceId] === true)
  const connections = useConnections(deviceId)
  // Keeps the last known value while the device is unplugged from the computer, as it stays in its network.
  const isConnected = useLastKnown(isDescribed ? connections.isConnected : undefined)

  // Asks the device until it no longer reports itself as new. Until then a click on its card would open the setup again.
  const isNew = useReportedSetting(deviceId, DEVICE_SETTING_SHOW_FTC)
  usePolledSetting(deviceId, DEVICE_SETTING_SHOW_FTC, CHANGES_EVERY_MS, !isNew || readFlag(isNew) === true)
  useEffect(() => getDeviceSetting(deviceId, DEVICE_SETTING_SHOW_FTC), [deviceId])

  usePolledSetting(deviceId, DEVICE_SETTING_DEVICE_INFO, CHANGES_EVERY_MS)
  const provisioning = memberOf(useReportedSetting(deviceId, DEVICE_SETTING_DEVICE_INFO), PROVISION_STATUS)
  const status = readText(provisioning)
  const open = [
    !isConnected && { name: 'NETWORK', state: t('DeviceSettings.WIFI.DISCONNECTED') },
    status !== undefined &&
      (!isConnected || FAILURES.includes(status)) && {
        name: 'PROVISIONING',
        state: t(`DeviceSettings.${PROVISION_STATUS}.options.${status}`, { defaultValue: status }),
      },
  ].filter((item) => !!item)

  return (
    <WizardFrame device={device} step="COMPLETE" hasHeading>
      <div className={styles.welcome}>
        <StepHeading level={1}>{t('DEVICE_SETUP_WIZARD_COMPLETE_TITLE', { deviceName: productName })}</StepHeading>
        <div className={styles.celebration}>
          <Illustration scene={confetti} />
          <DevicePicture device={device} ring="device-card" className={styles.picture} />
        </div>
        {open.length > 0 && (
          <div>
            <p>{t('DETAIL.FTC_COMPLETE.STILL_OPEN')}</p>
            <ul className={styles.open}>
              {open.map(({ name, state }) => (
                <li key={name}>
                  <strong>{t(name)}</strong> {state}
                </li>
              ))}
            </ul>
          </div>
        )}
      </div>
      <FTCNavigationBar showBack onBack={() => goTo(isConnected ? 'provisioning-config' : 'network-config')} showFinish onFinish={leave} />
    </WizardFrame>
  )
})
