import { afterAll, beforeAll, expect, test } from 'vitest'
import type { Quorra } from './harness'
import { startQuorra } from './harness'

const HEADSET = 'Vexo Fennimar 715'

let quorra: Quorra
beforeAll(async () => {
  quorra = await startQuorra({ devices: ['headset'], speed: 8 })
})
afterAll(() => quorra.close())

/** What the system told of the headset since the last call, once it ends with the text. */
async function toldUntil(text: string): Promise<string[]> {
  const told = () => quorra.host.evaluate(({ desktop }) => desktop.notificationTexts)
  await expect.poll(told, { timeout: 20_000 }).toContain(`${HEADSET}: ${text}`)
  const texts = await quorra.host.evaluate(({ desktop }) => desktop.notificationTexts.splice(0))
  return texts.map((told) => told.replace(`${HEADSET}: `, ''))
}

test('tells once that a battery is low, and of a mute that is easily forgotten', async () => {
  const { service } = quorra
  expect(await toldUntil('Device update is available')).toHaveLength(1)
  // Only what was known before can change.
  await service.journal.next('GetDeviceSettings', undefined, 20_000)
  service.battery('headset', 15)
  expect(await toldUntil('Battery is low')).toHaveLength(1)

  service.battery('headset', 14)
  service.mute('headset', true)
  expect(await toldUntil('Mute On')).toEqual(['Mute is on!', 'Mute On'])
  service.battery('headset', 13)
  service.mute('headset', false)
  expect(await toldUntil('Mute Off')).toHaveLength(1)
})

test('tells how an update goes', async () => {
  const { page, service } = quorra
  service.charging('headset', true)
  expect(await toldUntil('Charging')).toHaveLength(1)
  service.battery('headset', 80)
  await page.evaluate(() => (location.hash = '/main/devices'))
  await page.getByRole('button', { name: `Device: ${HEADSET}` }).press('Enter')
  await page.getByRole('button', { name: 'Update Software' }).click()
  await page.getByRole('button', { name: 'OK' }).click()
  expect(await toldUntil('Device has been updated')).toEqual(['Device software is updating...', 'Device has been updated'])
})
