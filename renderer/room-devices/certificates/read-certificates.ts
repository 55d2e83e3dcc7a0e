import { DEVICE_SETTING_CERT_INFO } from '#shared/constants/device-settings'
import { readLater } from '../../ocs/read-later'
import { getDeviceSetting, isUnanswered, type SettingWriteResult } from '../../ocs/requests'

/** Reads the list of certificates after a change, even if the device hasn't answered: it may have made the change. */
export async function readCertificatesAfter(deviceId: string, change: Promise<SettingWriteResult>): Promise<SettingWriteResult> {
  const result = await change
  if (result.status || isUnanswered(result)) {
    getDeviceSetting(deviceId, DEVICE_SETTING_CERT_INFO)
    readLater(deviceId, DEVICE_SETTING_CERT_INFO)
  }
  return result
}
