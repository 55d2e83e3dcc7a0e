import { createCipheriv, createDecipheriv, randomBytes } from 'node:crypto'
import { mkdirSync, readFileSync, writeFileSync } from 'node:fs'
import { dirname, join } from 'node:path'
import type * as Electron from 'electron'
import { app } from '../app'

const NONCE = 12
const TAG = 16

/** Reads the key, or makes one. It is kept in a file that only its owner can read, as servers have no keychain. */
function readKey(): Buffer {
  const path = join(app.getPath('userData'), 'safe-storage.key')
  try {
    return readFileSync(path)
  } catch (error) {
    if ((error as NodeJS.ErrnoException).code !== 'ENOENT') throw error
  }
  mkdirSync(dirname(path), { recursive: true })
  const key = randomBytes(32)
  writeFileSync(path, key, { mode: 0o600, flag: 'wx' })
  return key
}

export const safeStorage = {
  isEncryptionAvailable: () => app.isReady(),
  encryptString(plainText: string): Buffer {
    app.demandReady('Cannot encrypt')
    const nonce = randomBytes(NONCE)
    const cipher = createCipheriv('aes-256-gcm', readKey(), nonce)
    const data = Buffer.concat([cipher.update(plainText, 'utf8'), cipher.final()])
    return Buffer.concat([nonce, cipher.getAuthTag(), data])
  },
  decryptString(encrypted: Buffer): string {
    app.demandReady('Cannot decrypt')
    const decipher = createDecipheriv('aes-256-gcm', readKey(), encrypted.subarray(0, NONCE))
    decipher.setAuthTag(encrypted.subarray(NONCE, NONCE + TAG))
    return Buffer.concat([decipher.update(encrypted.subarray(NONCE + TAG)), decipher.final()]).toString('utf8')
  },
} satisfies Partial<Electron.SafeStorage>
