import { afterAll, beforeAll, expect, test } from 'vitest'
import { PASSWORD_FTC_DEFAULT } from '#shared/constants/passwords'
import type { Quorra } from './harness'
import { startQuorra } from './harness'

const PASSWORD = 'Two Lanterns 22 !'

let quorra: Quorra
beforeAll(async () => {
  quorra = await startQuorra({ devices: ['newBar', 'usedBar'] })
  await quorra.page.getByRole('heading', { name: 'Dashboard' }).waitFor()
})
afterAll(() => quorra.close())

const button = (name: string) => quorra.page.getByRole('button', { name, exact: true })
const step = (name: string) => quorra.page.getByRole('heading', { name, exact: true }).waitFor()
/** A toast says its text twice: once for the eye, once for the ear. */
const told = (text: string) => quorra.page.getByText(text).first().waitFor()
const bar = (id = 'new-bar') => quorra.service.device(id)

async function open(product: string) {
  await button('Devices').click()
  await button(`Device: ${product}`).click()
}

/** Goes from control to control until the named one has the focus. */
async function tabTo(name: RegExp) {
  const { page } = quorra
  const focused = () =>
    page.evaluate(() => {
      const element = document.activeElement as HTMLInputElement
      return element.ariaLabel ?? element.labels?.[0]?.textContent ?? element.textContent ?? ''
    })
  for (let presses = 0; !name.test(await focused()); presses++) {
    expect(presses, `Tab never reaches ${name}`).toBeLessThan(20)
    await page.keyboard.press('Tab')
  }
}

test('a new bar gets a country, a name and a password by keyboard alone, each told when it is refused', async () => {
  const { page, service } = quorra
  const { keyboard } = page
  await open('Vexo Varnel Huddle')
  await tabTo(/Begin Setup/)
  await keyboard.press('Enter')
  await step('Get Started')
  await tabTo(/^Country/)
  await keyboard.press('Enter')
  await keyboard.type('denm')
  await keyboard.press('Enter')
  await tabTo(/^Device Name/)
  await keyboard.type('Room 4')
  await tabTo(/^New Password/)
  await keyboard.type('short')
  await tabTo(/^Re-enter/)
  await keyboard.type('short')
  await keyboard.press('Enter')
  await page.getByText('New Password is not valid.').first().waitFor()
  await keyboard.press('Control+A')
  await keyboard.type(PASSWORD)
  await tabTo(/^Re-enter/)
  await keyboard.press('Control+A')
  await keyboard.type(PASSWORD)

  service.reply('new-bar', 'Change password', { refused: 'Busy' })
  await keyboard.press('Enter')
  await told('The password could not be changed.')
  service.reply('new-bar', 'Change password')
  service.reply('new-bar', 'General Country Region', { refused: 'Busy' })
  await keyboard.press('Enter')
  await told('The device did not accept the country.')
  await told('Admin password verified')
  service.reply('new-bar', 'General Country Region')
  await button('Next').click()
  await step('Network')
  expect([bar().adminPassword, bar().setting('General Country Region').value, bar().record.productName]).toEqual([
    PASSWORD,
    'DENMARK',
    'Room 4',
  ])
})

test('whoever comes back with another country is asked for no password', async () => {
  const { page } = quorra
  await button('Back').click()
  await told('Admin password verified')
  expect(await page.getByLabel('Device Name').inputValue()).toBe('Room 4')
  await page.getByRole('combobox', { name: 'Country' }).click()
  await page.getByRole('option', { name: 'Norway' }).click()
  await button('Next').click()
  await step('Network')
  expect([bar().adminPassword, bar().setting('General Country Region').value]).toEqual([PASSWORD, 'NORWAY'])
})

test('a bar with a password of its own asks for that', async () => {
  const { page } = quorra
  await open('Vexo Varnel Hall')
  await button('Begin Setup').click()
  await page.getByRole('combobox', { name: 'Country' }).click()
  await page.getByRole('option', { name: 'Denmark' }).click()
  await page.getByLabel('Current Password').fill(PASSWORD_FTC_DEFAULT)
  await button('Next').click()
  await told('Incorrect current password.')
  await page.getByLabel('Current Password').fill('second-hand bar')
  await button('Next').click()
  await step('Network')
  expect([bar('used-bar').adminPassword, bar('used-bar').record.productName]).toEqual(['second-hand bar', 'Vexo Varnel Hall'])
})
