import type * as Electron from 'electron'

/** The switches with which Chromium is started. */
export class CommandLine implements Partial<Electron.CommandLine> {
  #switches = new Map<string, string>()

  appendSwitch(name: string, value = ''): void {
    this.#switches.set(name, value)
  }
  hasSwitch = (name: string): boolean => this.#switches.has(name)
  getSwitchValue = (name: string): string => this.#switches.get(name) ?? ''
  all = (): string[] => [...this.#switches].map(([name, value]) => `--${name}${value && `=${value}`}`)
}
