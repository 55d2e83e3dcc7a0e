import {
  constants,
  createCipheriv,
  createDecipheriv,
  createHash,
  createPrivateKey,
  createPublicKey,
  createSecretKey,
  generateKeyPair,
  generateKeyPairSync,
  type KeyObject,
  privateDecrypt,
  publicEncrypt,
  randomBytes,
} from 'node:crypto'
import { promisify } from 'node:util'

const ALGORITHM = 'aes-256-gcm'
const AES_KEY_BYTES = 256 / 8
const NONCE_BYTES = 96 / 8
const TAG_BYTES = 128 / 8
const RSA_MODULUS_BITS = 2048
const OAEP = { padding: constants.RSA_PKCS1_OAEP_PADDING, oaepHash: 'sha256' }

interface AesResult {
  encryptedData: Buffer
  key: KeyObject
  nonce: Buffer
  tag: Buffer
}

function checkKeyAndNonce(key: KeyObject, nonce: Buffer): void {
  if (key.type !== 'secret') throw new Error(`AES key must be of type 'secret', got '${key.type}'`)
  if (key.symmetricKeySize !== AES_KEY_BYTES) {
    throw new Error(`AES key must be ${AES_KEY_BYTES} bytes, got ${key.symmetricKeySize} bytes`)
  }
  if (nonce.length !== NONCE_BYTES) throw new Error(`Nonce must be ${NONCE_BYTES} bytes, got ${nonce.length} bytes`)
}

const aes = {
  generateKey: (): KeyObject => createSecretKey(randomBytes(AES_KEY_BYTES)),
  generateNonce: (): Buffer => randomBytes(NONCE_BYTES),

  encrypt(text: string, key: KeyObject, nonce: Buffer): AesResult {
    checkKeyAndNonce(key, nonce)
    const cipher = createCipheriv(ALGORITHM, key, nonce, { authTagLength: TAG_BYTES })
    const encryptedData = Buffer.concat([cipher.update(text, 'utf8'), cipher.final()])
    return { encryptedData, key, nonce, tag: cipher.getAuthTag() }
  },

  decrypt({ encryptedData, key, nonce, tag }: AesResult): string {
    checkKeyAndNonce(key, nonce)
    if (tag.length !== TAG_BYTES) throw new Error(`Tag must be ${TAG_BYTES} bytes, got ${tag.length} bytes`)
    const decipher = createDecipheriv(ALGORITHM, key, nonce, { authTagLength: TAG_BYTES })
    decipher.setAuthTag(tag)
    return Buffer.concat([decipher.update(encryptedData), decipher.final()]).toString('utf8')
  },

  bufferToSecretKeyObject(bytes: Buffer): KeyObject {
    if (bytes.length !== AES_KEY_BYTES) {
      throw new Error(`AES key buffer must be ${AES_KEY_BYTES} bytes, got ${bytes.length} bytes`)
    }
    return createSecretKey(bytes)
  },

  secretKeyObjectToBuffer(key: KeyObject): Buffer {
    if (key.type !== 'secret') throw new Error(`KeyObject must be of type 'secret', got '${key.type}'`)
    return key.export()
  },

  base64ToSecretKeyObject: (text: string): KeyObject => aes.bufferToSecretKeyObject(Buffer.from(text, 'base64')),
  secretKeyObjectToBase64: (key: KeyObject): string => aes.secretKeyObjectToBuffer(key).toString('base64'),
}

/** Keys are sent as base64 of their DER encoding in the PKCS#1 structure. */
const rsa = {
  generateKeyPair: () => generateKeyPairSync('rsa', { modulusLength: RSA_MODULUS_BITS }),
  /** Lets the host go on meanwhile, as a key pair may take half a second. */
  generateKeyPairInBackground: () => promisify(generateKeyPair)('rsa', { modulusLength: RSA_MODULUS_BITS }),
  encrypt: (bytes: Buffer, publicKey: KeyObject): Buffer => publicEncrypt({ key: publicKey, ...OAEP }, bytes),
  decrypt: (bytes: Buffer, privateKey: KeyObject): Buffer => privateDecrypt({ key: privateKey, ...OAEP }, bytes),
  base64ToPublicKeyObject: (text: string): KeyObject => createPublicKey({ key: Buffer.from(text, 'base64'), format: 'der', type: 'pkcs1' }),
  base64ToPrivateKeyObject: (text: string): KeyObject =>
    createPrivateKey({ key: Buffer.from(text, 'base64'), format: 'der', type: 'pkcs1' }),
  keyObjectToBase64: (key: KeyObject): string => key.export({ format: 'der', type: 'pkcs1' }).toString('base64'),
}

async function hashSha256(text: string): Promise<string> {
  return createHash('sha256').update(text, 'utf8').digest('hex')
}

const FNV_PRIME = 0x01000193
const FNV_LANES = [0x811c9dc5, 0x85ebca6b, 0xc2ba89a2, 0xfb8db1f7]

/** A quick fingerprint of a text, in four lanes of 32-bit FNV-1a; no protection against forgery. */
function hashChunckedFNV(text: string): string {
  const lanes = Int32Array.from(FNV_LANES)
  for (let at = 0; at < text.length; at++) {
    const unit = text.charCodeAt(at)
    for (let lane = 0; lane < lanes.length; lane++) {
      lanes[lane] = Math.imul(lanes[lane]! ^ (unit << lane), FNV_PRIME)
    }
  }
  return Array.from(lanes, (lane) => (lane >>> 0).toString(16).padStart(8, '0')).join('')
}

export const cryptoHelpers = { aes, rsa, hashSha256, hashChunckedFNV }
