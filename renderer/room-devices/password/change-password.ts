import {
  DEVICE_SETTING_CHANGE_PASSWORD,
  DEVICE_SETTING_LOGIN_PASSWORD,
  PASSWORD_NEW_PASSWORD,
  PASSWORD_OLD_PASSWORD,
  PASSWORD_WEAK_PASSWORD,
} from '#shared/constants/device-settings'
import { isUnanswered, setDeviceSetting, setDeviceSettingCompound } from '../../ocs/requests'
import type { FormAnswer } from '../form/useDeviceForm'
import type { NewPassword } from './NewPasswordFields'

export const WRONG_PASSWORD = 'DeviceSettings.ADMIN_PASSWORD.CURRENT_PASSWORD_ERROR'

/** Asks a device whether a password is its own. */
export const logIn = async (deviceId: string, password: string): Promise<FormAnswer> => ({
  ...(await setDeviceSetting(deviceId, DEVICE_SETTING_LOGIN_PASSWORD, password)),
  failure: WRONG_PASSWORD,
})

/** Replaces the password of a device; without a status the device still has another one. */
export async function changePassword(deviceId: string, current: string, wanted: NewPassword): Promise<FormAnswer> {
  const login = await logIn(deviceId, current)
  if (login.status) return replacePassword(deviceId, current, wanted)
  if (isUnanswered(login)) return login
  // An earlier attempt may have come through without an answer.
  const late = await logIn(deviceId, wanted.password)
  return late.status ? late : login
}

/** The same, once the device has accepted the current one. */
export async function replacePassword(deviceId: string, current: string, { password, useWeak }: NewPassword): Promise<FormAnswer> {
  if (password === current) return { errorDesc: 'It is the same', failure: 'DeviceSettings.ADMIN_PASSWORD.SAME_PASSWORD_ERROR' }

  const change = await setDeviceSettingCompound(deviceId, DEVICE_SETTING_CHANGE_PASSWORD, [
    { name: PASSWORD_OLD_PASSWORD, value: current, type: 'string' },
    { name: PASSWORD_NEW_PASSWORD, value: password, type: 'string' },
    { name: PASSWORD_WEAK_PASSWORD, value: useWeak, type: 'bool' },
  ])
  if (!isUnanswered(change)) return { ...change, failure: 'DeviceSettings.ADMIN_PASSWORD.FAILED_TO_SET_PASSWORD' }
  const late = await logIn(deviceId, password)
  return late.status ? late : change
}
