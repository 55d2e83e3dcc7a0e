import { afterAll, beforeAll, expect, test } from 'vitest'
import { startInAdministration } from './administration'
import type { Quorra } from './harness'

let quorra: Quorra
beforeAll(async () => {
  quorra = await startInAdministration()
})
afterAll(() => quorra.close())

const form = (name: string) => quorra.page.getByRole('form', { name })
const told = (text: string) => quorra.page.getByText(text).first().waitFor()

test('wrong credentials of the provisioning server show, and the right ones outlive a corrected address', async () => {
  const { page, service } = quorra
  const provisioning = form('Provisioning Server')
  await provisioning.getByLabel('Provisioning Mode').selectOption('Manual')
  await provisioning.getByLabel('Server Address').fill('https://provisioning.northwind.example')
  await provisioning.getByLabel('Username').fill('room-4')
  await provisioning.getByLabel('Password', { exact: true }).fill('wrong')
  await page.keyboard.press('Enter')
  await told('Configuration saved successfully')
  await provisioning.getByText('Failure').waitFor()

  await provisioning.getByLabel('Password', { exact: true }).fill('lantern in room 4')
  await page.keyboard.press('Enter')
  await provisioning.getByText('Connected').waitFor()
  expect(await provisioning.getByLabel('Password', { exact: true }).inputValue()).toBe('')

  await provisioning.getByLabel('Password', { exact: true }).fill('l')
  await provisioning.getByLabel('Password', { exact: true }).fill('')
  await provisioning.getByLabel('Server Address').fill('https://provisioning.northwind.example/rooms')
  await page.keyboard.press('Enter')
  await expect.poll(() => service.device('bar').setting('Provision Server URL').value).toBe('https://provisioning.northwind.example/rooms')
  expect(service.device('bar').text('Provision Server Password')).toBe('lantern in room 4')

  service.reply('bar', 'Provision Server', { refused: 'Busy' })
  await provisioning.getByLabel('Provisioning Mode').selectOption('Auto')
  await told('Configuration was not successfully saved')
  expect(await provisioning.getByLabel('Provisioning Mode').inputValue()).toBe('Manual')
}, 60_000)

test('the log goes to a server once that has an address, and the switch tells the truth', async () => {
  const { page, service } = quorra
  const logging = form('Remote Logging')
  const toggle = logging.getByRole('switch', { name: 'Remote Logging Enable' })
  const written = () => service.journal.of('SetDeviceSetting').filter(({ name }) => name === 'Remote Logging').length
  await toggle.press('Enter')
  await logging.getByLabel('Remote Logging Address').fill('10.20.0')
  await page.keyboard.press('Enter')
  await logging.getByText('Remote Logging Address is not valid.').waitFor()
  expect(written()).toBe(0)

  await logging.getByLabel('Remote Logging Address').fill('10.20.0.14')
  await page.keyboard.press('Enter')
  await told('The configuration was saved successfully.')
  await logging.getByText('registered').waitFor()

  service.reply('bar', 'Remote Logging', { refused: 'Busy' })
  await toggle.press('Enter')
  await told('The configuration was not successfully saved.')
  await expect.poll(() => toggle.isChecked()).toBe(true)
}, 60_000)
