import { PASSWORD_FTC_DEFAULT } from '#shared/constants/passwords'
import type { Quorra } from './harness'
import { startQuorra } from './harness'

/** Starts with a video bar whose administration is open. */
export async function startInAdministration(): Promise<Quorra> {
  const quorra = await startQuorra({ devices: ['videoBar'] })
  const { page } = quorra
  await page.getByRole('heading', { name: 'Dashboard' }).waitFor()
  await page.evaluate(() => (location.hash = '/main/devices/device?deviceId=bar&returnTab=settings-tab'))
  await page.getByRole('button', { name: 'Access Admin Settings' }).click()
  await page.getByLabel('Enter Device Password').fill(PASSWORD_FTC_DEFAULT)
  await page.keyboard.press('Enter')
  await page.getByRole('button', { name: 'Change Password' }).waitFor()
  return quorra
}
