import { existsSync, mkdirSync, readFileSync, renameSync, writeFileSync } from 'node:fs'
import { dirname } from 'node:path'
import type { z } from 'zod'
import { log } from '#shared/log'

const RETRY_DELAY = 1000

/** Whoever reads the file, or finds it after a crash, sees all of its old content or all of the new. */
export function replaceFile(path: string, content: string | Uint8Array): void {
  const unfinished = `${path}.tmp`
  mkdirSync(dirname(path), { recursive: true })
  writeFileSync(unfinished, content, { flush: true })
  renameSync(unfinished, path)
}

function parseRecord(text: string): Record<string, unknown> {
  const value: unknown = JSON.parse(text)
  if (typeof value !== 'object' || value === null || Array.isArray(value)) throw new Error('The file holds no record')
  return value as Record<string, unknown>
}

/** Named values in a file of their own. What has been set is on the disk when `set` returns. */
export class JsonFile {
  readonly #values: Record<string, unknown> = {}
  #written = ''
  /** Something unreadable lies in the file's place, which must not be overwritten. */
  #isDamaged = false

  constructor(private readonly path: string) {
    try {
      const text = readFileSync(path, 'utf8')
      this.#values = parseRecord(text)
      this.#written = text
    } catch (error) {
      if ((error as NodeJS.ErrnoException).code === 'ENOENT') return
      log.error(`[JsonFile] ${path} can't be read and is set aside:`, error)
      this.#isDamaged = true
      try {
        this.#setAside()
      } catch (error) {
        log.error(`[JsonFile] ${path} can't be set aside yet:`, error)
      }
    }
  }

  has = (name: string): boolean => Object.hasOwn(this.#values, name)

  /** The value, unless there is none or it isn't of the expected form. */
  get<T>(name: string, form: z.ZodType<T>): T | undefined {
    if (!this.has(name)) return undefined
    const { success, data } = form.safeParse(this.#values[name])
    if (!success) log.warn(`[JsonFile] ${name} in ${this.path} has an unexpected form and is not used`)
    return data
  }

  set(values: Record<string, unknown>): void {
    Object.assign(this.#values, values)
    this.save()
  }

  /** Takes effect on the disk with the next `set`, so that no moment is without the values. */
  forget(names: readonly string[]): void {
    for (const name of names) delete this.#values[name]
  }

  /** Writes what isn't on the disk yet, because it couldn't be written before. */
  save(isLastTry = false): void {
    const text = JSON.stringify(this.#values, null, 2)
    if (text === this.#written) return
    try {
      if (this.#isDamaged) this.#setAside()
      replaceFile(this.path, text)
      this.#written = text
    } catch (error) {
      log.error(`[JsonFile] Could not write ${this.path}:`, error)
      // Virus scanners and backups hold files for a moment.
      if (!isLastTry) setTimeout(() => this.save(true), RETRY_DELAY)
    }
  }

  #setAside(): void {
    if (existsSync(this.path)) renameSync(this.path, this.path.replace(/\.json$/, `.damaged-${Date.now()}.json`))
    this.#isDamaged = false
  }
}
