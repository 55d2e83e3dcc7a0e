import { expect, test } from 'vitest'
import { cryptoHelpers } from './crypto'
import { decryptMessage, encryptMessage } from './envelope'

const { rsa, hashChunckedFNV } = cryptoHelpers
const { publicKey, privateKey } = rsa.generateKeyPair()
const message = JSON.stringify({ type: 'DeviceDetached', deviceId: 'Büro 🎧' })

test('a message can be read that was encrypted with a public key received as text', () => {
  const envelope = encryptMessage(message, rsa.base64ToPublicKeyObject(rsa.keyObjectToBase64(publicKey)))
  expect(decryptMessage(JSON.parse(JSON.stringify(envelope)), privateKey)).toBe(message)
  const { data, key, nonce, tag } = envelope.d
  expect([data.length, key.length, nonce.length, tag.length]).toEqual([Buffer.from(message).toString('base64').length, 344, 16, 24])
})

test('every message is encrypted with a key and a nonce of its own', () => {
  const [first, second] = [encryptMessage(message, publicKey), encryptMessage(message, publicKey)]
  expect(first.d.data).not.toBe(second.d.data)
  expect(first.d.key).not.toBe(second.d.key)
  expect(first.d.nonce).not.toBe(second.d.nonce)
})

const { d } = encryptMessage(message, publicKey)
const altered = Buffer.from(d.data, 'base64')
altered[0]! ^= 1
test.each<[string, unknown, string | RegExp]>([
  ['nothing', null, 'EncryptedMessage.D cannot be null'],
  ['a plain message', { type: 'Error' }, 'EncryptedMessage.D cannot be null'],
  ['no nonce', { d: { ...d, nonce: '' } }, 'nonce cannot be null or empty'],
  ['a number in place of a text', { d: { ...d, data: 5 } }, 'data cannot be null or empty'],
  ['a short tag', { d: { ...d, tag: Buffer.alloc(15).toString('base64') } }, 'Tag must be 16 bytes, got 15 bytes'],
  ['altered data', { d: { ...d, data: altered.toString('base64') } }, /authenticate/],
])('refuses an envelope with %s', (_, envelope, reason) => {
  expect(() => decryptMessage(envelope, privateKey)).toThrow(reason)
})

test('only a public key can encrypt, and only a private one can decrypt', () => {
  expect(() => encryptMessage(message, privateKey)).toThrow("OCS key must be of type 'public', got 'private'")
  expect(() => decryptMessage({ d }, publicKey)).toThrow("Private key must be of type 'private', got 'public'")
})

test.each([
  ['', '811c9dc585ebca6bc2ba89a2fb8db1f7'],
  ['abc', '1a47e90b74831181a0563b86ca83080d'],
])('the fingerprint of %j is %s', (text, hash) => {
  expect(hashChunckedFNV(text)).toBe(hash)
})
