import { readFile } from 'node:fs/promises'
import { join, resolve } from 'node:path'
import { afterAll, beforeAll, expect, test } from 'vitest'
import { startInAdministration } from './administration'
import type { Quorra } from './harness'

let quorra: Quorra
beforeAll(async () => {
  quorra = await startInAdministration()
})
afterAll(() => quorra.close())

const button = (name: string) => quorra.page.getByRole('button', { name, exact: true })
const dialog = () => quorra.page.getByRole('dialog')
const told = (text: string) => quorra.page.getByText(text).first().waitFor()
const certificates = () => quorra.page.getByRole('list', { name: 'Installed Certificates' })

const file = (name: string) => resolve('simulator', 'files', name)
const choose = (path: string) =>
  quorra.host.evaluate(({ dialog }, path) => {
    dialog.showOpenDialog = async () => ({ canceled: false, filePaths: [path] })
    dialog.showSaveDialog = async () => ({ canceled: false, filePath: path })
  }, path)

test('a certificate is installed with the right password only, and deleted after a question', async () => {
  const { page } = quorra
  await button('Install Certificate').click()
  await choose(file('ROOM.PFX'))
  await dialog().getByLabel('Type').selectOption('Wi-Fi CA Certificate')
  await dialog()
    .getByRole('button', { name: /Upload|here/ })
    .click()
  await dialog().getByText("can't come from a PFX file").waitFor()
  await dialog().getByLabel('Type').selectOption('Wi-Fi Client Certificate')
  await button('Install').click()

  for (const attempt of ['wrong', 'wrong again']) {
    await dialog().getByLabel('ROOM.PFX').fill(attempt)
    await page.keyboard.press('Enter')
    await dialog().getByText('The password you entered is not valid.').waitFor()
  }
  await dialog().getByLabel('ROOM.PFX').fill('room-4')
  await page.keyboard.press('Enter')
  await dialog().waitFor({ state: 'detached' })
  const entry = certificates().getByRole('listitem').filter({ hasText: 'Wi-Fi Client Certificate' })
  await entry.first().waitFor()

  const before = await certificates().getByRole('listitem').count()
  await entry
    .first()
    .getByRole('button', { name: /^Delete/ })
    .click()
  await dialog().getByText('Are you sure').waitFor()
  await page.keyboard.press('Escape')
  expect(await certificates().getByRole('listitem').count()).toBe(before)
  await entry
    .first()
    .getByRole('button', { name: /^Delete/ })
    .click()
  await dialog().getByRole('button', { name: 'Delete' }).click()
  await expect.poll(() => certificates().getByRole('listitem').count()).toBe(before - 1)
}, 60_000)

test('a signing request is made, saved, and downloaded again', async () => {
  const [first, again] = ['first.csr', 'again.csr'].map((name) => join(quorra.folder, name)) as [string, string]
  await choose(first)
  await button('Certificate Signing Request Create').click()
  await dialog().getByLabel('Common Name').fill('Room 4')
  await dialog().getByLabel('Country').fill('SE')
  await button('Create').click()
  await told('CSR file saved successfully')
  const request = await readFile(first, 'utf8')
  expect(request).toContain('BEGIN CERTIFICATE REQUEST')

  await choose(again)
  await button('Certificate Signing Request Download').click()
  await expect.poll(() => readFile(again, 'utf8').catch(() => '')).toBe(request)
}, 60_000)

test('a configuration is saved and brought back, and one of another product is refused', async () => {
  const { service } = quorra
  const path = join(quorra.folder, 'room.xml')
  await choose(path)
  await button('Export Configuration').click()
  await told('Export successful')

  await choose(file('huddle.xml'))
  await button('Import Configuration').click()
  await dialog()
    .getByRole('button', { name: /Upload|here/ })
    .click()
  await dialog().getByRole('button', { name: 'Save' }).click()
  await told('Import failed')
  await choose(path)
  await dialog().getByRole('button', { name: /^Edit/ }).click()
  await dialog().getByRole('button', { name: 'Save' }).click()
  await told('Import successful')
  expect(service.device('bar').setting('Config File').value).toBe(await readFile(path, 'utf8'))
}, 60_000)

test('a device enrols by itself, and its certificate arrives', async () => {
  const { page } = quorra
  await page.getByRole('switch', { name: 'Simple Certificate Enrollment Protocol' }).press('Enter')
  await button('Edit SCEP Configuration').click()
  await dialog().getByLabel('SCEP Server URL').fill('http://scep.northwind.example/scep')
  await dialog().getByLabel('SCEP Challenge Password').fill('enrol room 4')
  const fields = { 'CA Profile/Template': 'rooms', 'Common Name': 'Room 4 by itself', Country: 'SE', 'State or Province': 'Skåne' }
  const more = { 'City or Locality': 'Lund', Organization: 'Northwind', 'Organization Unit': 'Rooms', Email: 'rooms@northwind.example' }
  for (const [name, value] of Object.entries({ ...fields, ...more })) await dialog().getByLabel(name, { exact: true }).fill(value)
  await page.keyboard.press('Enter')
  await dialog().waitFor({ state: 'detached' })
  await page.getByText('Enrolled', { exact: true }).waitFor()
  await certificates().getByText('Room 4 by itself').waitFor()
}, 60_000)
