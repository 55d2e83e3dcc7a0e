import { mkdirSync, mkdtempSync, readdirSync, readFileSync, rmdirSync, rmSync, writeFileSync } from 'node:fs'
import { tmpdir } from 'node:os'
import { join } from 'node:path'
import { afterEach, beforeEach, expect, test } from 'vitest'
import { saveFile } from './save-file'

let folder: string
beforeEach(() => {
  folder = mkdtempSync(join(tmpdir(), 'quorra-save-'))
})
afterEach(() => rmSync(folder, { recursive: true, force: true }))

async function* untilTheDiskIsFull() {
  yield 'the first half'
  throw new Error('ENOSPC')
}

test('an older file survives a failure, and nothing else is left behind', async () => {
  const path = join(folder, 'room.xml')
  await expect(saveFile(path, untilTheDiskIsFull())).rejects.toThrow('ENOSPC')
  expect(readdirSync(folder)).toEqual([])
  await saveFile(path, 'older')
  await expect(saveFile(path, untilTheDiskIsFull())).rejects.toThrow('ENOSPC')
  expect([readdirSync(folder), readFileSync(path, 'utf8')]).toEqual([['room.xml'], 'older'])
})

test('a missing folder is not made, and where no temporary file can be made, the file is written directly', async () => {
  await expect(saveFile(join(folder, 'missing', 'room.xml'), 'new')).rejects.toThrow('ENOENT')
  expect(readdirSync(folder)).toEqual([])
  const path = join(folder, 'r'.repeat(253))
  writeFileSync(path, 'older')
  await saveFile(path, 'new')
  expect(readFileSync(path, 'utf8')).toBe('new')
})

test('a file that a virus scanner holds for a moment is replaced after that', async () => {
  const path = join(folder, 'room.xml')
  mkdirSync(path)
  setTimeout(() => rmdirSync(path), 50)
  await saveFile(path, 'new')
  expect([readdirSync(folder), readFileSync(path, 'utf8')]).toEqual([['room.xml'], 'new'])
})
