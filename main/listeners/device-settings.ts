import { DEVICE_SETTING_VOICE_SILENT_DETECTED } from '#shared/constants/device-settings'
import type { AppListenerApi, ListenerGroup } from '#shared/listeners/registration'
import { log } from '#shared/log'
import { type DeviceSettingRecord, updateSetting } from '#shared/slices/devices'
import { isVoiceSilentDetected } from '../notifications/voice-detection'

const ListenerName = 'Device Settings Listener'

type DeviceSettingEffect = (deviceId: string, setting: DeviceSettingRecord, api: AppListenerApi) => void

/** Resets the setting after each report of speech while muted. Devices don't, and a value that stays the same isn't noticed again. */
const handleVoiceSilentDetected: DeviceSettingEffect = (deviceId, setting, { dispatch, getState }) => {
  if (!isVoiceSilentDetected(setting)) return
  log.info(`[${ListenerName}] Voice Silent Detected for device ${deviceId}, scheduling auto-reset to enable re-triggering`)
  // A moment later, so that all listeners see the report first.
  queueMicrotask(() => {
    try {
      const current = getState().devicesReducer.deviceSettings[deviceId]?.find(({ name }) => name === setting.name)
      if (!current || !isVoiceSilentDetected(current)) {
        log.debug(`[${ListenerName}] Skipping auto-reset for device ${deviceId} - setting already reset or changed`)
        return
      }
      log.debug(`[${ListenerName}] Resetting Voice Silent Detected to false for device ${deviceId}`)
      const reset = { ...setting, value: undefined, value_bool: false, value_enum: undefined, value_string: undefined }
      dispatch(updateSetting({ deviceId, setting: reset }))
      log.debug(`[${ListenerName}] Auto-reset completed for device ${deviceId}`)
    } catch (error) {
      log.error(`[${ListenerName}] Failed to auto-reset Voice Silent Detected for device ${deviceId}:`, error)
    }
  })
}

const MainDeviceSettingsEffects: Partial<Record<string, DeviceSettingEffect>> = {
  [DEVICE_SETTING_VOICE_SILENT_DETECTED]: handleVoiceSilentDetected,
}

export const deviceSettingsListener: ListenerGroup = {
  ListenerName,
  listeners: [
    (add) =>
      add({
        actionCreator: updateSetting,
        effect: ({ payload: { deviceId, setting } }, api) => {
          const effect = MainDeviceSettingsEffects[setting.name]
          if (!effect) return
          log.debug(`[${ListenerName}] Handling device setting update: ${setting.name} for device ${deviceId}`)
          effect(deviceId, setting, api)
        },
      }),
  ],
}
