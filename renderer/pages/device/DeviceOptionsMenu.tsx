import { useRef } from 'react'
import { useTranslation } from 'react-i18next'
import {
  DEVICE_SETTING_BLUETOOTH_ENABLE,
  DEVICE_SETTING_BLUETOOTH_LE_PAIR_ACTION,
  DEVICE_SETTING_BLUETOOTH_PAIR_ACTION,
} from '#shared/constants/device-settings'
import { readFlag } from '#shared/device-settings/values'
import { log } from '#shared/log'
import { postNotificationI18n } from '#shared/notifications/toasts'
import type { DeviceRecord } from '#shared/slices/devices'
import { useFocusAfter } from '../../components/focus'
import { ConfirmModal } from '../../components/Modal/ConfirmModal'
import { OptionsMenu } from '../../components/OptionsMenu/OptionsMenu'
import { useQuestion } from '../../components/useQuestion'
import { selectMemoizedDeviceSetting } from '../../device-settings/selectors'
import { removeDetachedDevice, selectIsOcsConnected } from '../../ocs/requests'
import { useAppSelector } from '../../state'
import { changeDeviceSetting } from '../../wishes/wishes'

async function pair(deviceId: string, setting: string, what: string) {
  log.info(`Triggering Bluetooth ${what} pairing for device:`, deviceId)
  const { status } = await changeDeviceSetting(deviceId, setting, {
    value: 'pair',
    from: 'action',
    log: `Failed to activate Bluetooth ${what} pairing`,
  })
  if (status) postNotificationI18n('DETAIL.OVERVIEW.PAIRING', 'success')
}

interface DeviceOptionsMenuProps {
  device: DeviceRecord
  dfuInProgress?: boolean
  ariaLabel?: string
}

/** The menu to delete or pair a device. Shows nothing if neither is possible. */
export function DeviceOptionsMenu({ device, dfuInProgress = false, ariaLabel }: DeviceOptionsMenuProps) {
  const { t } = useTranslation()
  const { deviceId, attached, deviceType } = device
  const hasBluetooth = useAppSelector((state) => {
    const setting = selectMemoizedDeviceSetting(state, deviceId, DEVICE_SETTING_BLUETOOTH_ENABLE)
    return setting !== undefined && readFlag(setting) === true
  })
  const hasPairAction = useAppSelector(
    (state) => selectMemoizedDeviceSetting(state, deviceId, DEVICE_SETTING_BLUETOOTH_PAIR_ACTION) !== undefined,
  )
  const canDelete = !attached && !dfuInProgress
  const canPair = attached && deviceType === 'Camera' && hasBluetooth
  // Closes the question when the device service goes away, as the service would list the device again on its return.
  const isServiceThere = useAppSelector(selectIsOcsConnected)
  const [isDeleteAsked, askDelete] = useQuestion(canDelete && isServiceThere)
  const button = useRef<HTMLButtonElement>(null)
  useFocusAfter(isDeleteAsked, button)

  const options = [
    { isOffered: canDelete, text: t('DETAIL.OVERVIEW.DELETE_DEVICE'), isDestructive: true, run: () => askDelete(true) },
    {
      isOffered: canPair && hasPairAction,
      text: t('DETAIL.OVERVIEW.PAIRING_MODE'),
      run: () => pair(deviceId, DEVICE_SETTING_BLUETOOTH_PAIR_ACTION, 'audio'),
    },
    {
      isOffered: canPair,
      text: t('DETAIL.OVERVIEW.PAIR_REMOTE'),
      run: () => pair(deviceId, DEVICE_SETTING_BLUETOOTH_LE_PAIR_ACTION, 'remote'),
    },
  ].filter(({ isOffered }) => isOffered)
  if (options.length === 0) return null

  function deleteDevice() {
    askDelete(false)
    removeDetachedDevice(deviceId)
  }
  return (
    <>
      <OptionsMenu ref={button} id={`device-options-menu-${deviceId}`} label={ariaLabel ?? t('GENERAL.MORE_OPTIONS')} options={options} />
      {isDeleteAsked && (
        <ConfirmModal
          title={t('DETAIL.OVERVIEW.CONFIRM_DELETE_DEVICE')}
          okText="BUTTONS.DELETE"
          onOk={deleteDevice}
          onClose={() => askDelete(false)}
        />
      )}
    </>
  )
}
