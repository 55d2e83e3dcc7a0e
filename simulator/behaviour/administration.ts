import { randomBytes } from 'node:crypto'
import {
  PASSWORD_MIN_LENGTH,
  PASSWORD_REGEX_LOWERCASE,
  PASSWORD_REGEX_NUMBERS,
  PASSWORD_REGEX_SPECIAL_CHARS,
  PASSWORD_REGEX_UPPERCASE,
} from '#shared/constants/passwords'
import type { Device } from '../device'
import type { Engine } from '../engine'
import { Refused } from '../settings/write'
import type { Rule } from './rule'

const kinds = [PASSWORD_REGEX_LOWERCASE, PASSWORD_REGEX_UPPERCASE, PASSWORD_REGEX_NUMBERS, PASSWORD_REGEX_SPECIAL_CHARS]

const isStrong = (password: string): boolean =>
  password.length >= PASSWORD_MIN_LENGTH && kinds.every((kind) => (password.match(kind) ?? []).length >= 2)

/** After a moment, a new device counts as set up if it has a country and a password of its own. */
export function noticeSetup(engine: Engine, device: Device): void {
  if (device.find('If Need OOB Result')?.value !== true) return
  engine.inDevice(2000, () => {
    if (device.setting('General Country Region').value && device.adminPassword !== device.factoryPassword)
      device.know({ 'If Need OOB Result': false })
  })
}

function checkPassword(device: Device, password: unknown): void {
  if (device.wrongPasswords >= device.habits.patience) throw new Refused('Locked after too many wrong passwords')
  device.wrongPasswords = password === device.adminPassword ? 0 : device.wrongPasswords + 1
  if (device.wrongPasswords > 0) throw new Refused('Wrong password')
}

export const administrationRules: Record<string, Rule> = {
  'Login Password': ({ device, value }) => checkPassword(device, value),
  'Change password': ({ engine, device, members }) => {
    const password = String(members.get('New password') ?? '')
    checkPassword(device, members.get('Old password'))
    if (password === device.adminPassword) throw new Refused('The new password is the old one')
    if (!password.trim() || (members.get('weakPassword') !== true && !isStrong(password))) throw new Refused('The password is too weak')
    device.adminPassword = password
    noticeSetup(engine, device)
  },
  'General Country Region': ({ engine, device, keep }) => {
    keep()
    noticeSetup(engine, device)
  },
  General: ({ device, keep }) => {
    keep()
    const [mode, server] = ['General NTP Mode', 'General NTP Server'].map((name) => device.text(name))
    if (mode?.toLowerCase() === 'manual' && !server?.trim()) throw new Refused('The time server has no address')
  },
  CreateCSR: ({ engine, device, keep }) => {
    device.forget('CreateCSR')
    keep()
    // Keeps the entries of this signing request, to offer them for the next one.
    for (const field of device.setting('CSR Info Provision').members ?? []) {
      field.value = device.setting('CreateCSR').members?.find(({ name }) => name === field.name)?.value ?? null
      if (!field.value && / (Common Name|Country)$/.test(field.name)) throw new Refused(`A signing request needs "${field.name}"`)
    }
    // Creating the key takes a moment. The result only looks like a signing request: no authority could sign it.
    engine.inDevice(3500, () => {
      const body = randomBytes(640).toString('base64').replace(/.{64}/g, '$&\n')
      device.know({ 'CSR File Provision': `-----BEGIN CERTIFICATE REQUEST-----\n${body}\n-----END CERTIFICATE REQUEST-----\n` })
    })
  },
}
