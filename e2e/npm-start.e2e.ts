import { afterAll, beforeAll, expect, onTestFailed, test } from 'vitest'
import { runNpmStart } from './npm-start'

let quorra: Awaited<ReturnType<typeof runNpmStart>>
beforeAll(async () => void (quorra = await runNpmStart()))
afterAll(() => quorra.end())

/** What the user sees of the page. */
const look = async () => {
  const page = await quorra.findPage()
  return { title: await page.title(), heading: await page.getByRole('heading', { level: 1 }).innerText() }
}

const append = (file: string, code: string) => quorra.save(file, (text) => `${text}\n${code}\n`)

test('npm start shows what is saved on the same page, even after a mistake in the host that let no window open', async () => {
  onTestFailed(() => console.log(quorra.terminal()))
  // Waits long, as everything is built first.
  await expect.poll(look, { timeout: 45_000 }).toMatchObject({ heading: 'Dashboard' })
  const page = await quorra.findPage()
  await page.getByRole('navigation').getByRole('button', { name: 'Wellbeing' }).click()
  await append('renderer/main.tsx', "document.title = 'The new page'")
  await expect.poll(look).toEqual({ title: 'The new page', heading: 'Wellbeing' })

  await append('main/index.ts', "app.whenReady = () => new Promise(() => console.error('No window comes'))")
  await expect.poll(quorra.terminal).toContain('No window comes')
  await append('main/index.ts', '')
  await expect.poll(look).toEqual({ title: 'The new page', heading: 'Wellbeing' })
})
