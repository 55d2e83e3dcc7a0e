import { useEffect, useState } from 'react'
import type { DevtoolsSettings } from '#bridge/contract'
import { log } from '#shared/log'
import { desktopBridge } from '../../bridge'
import { CheckRow } from './Row'

const ROWS = [
  {
    key: 'suppressMainProcess',
    title: 'Suppress Main Process DevTools Window',
    description: 'Keeps the developer tools of the host process closed at start.',
  },
  { key: 'suppressRenderer', title: 'Suppress Renderer DevTools Window', description: "Keeps the page's developer tools closed at start." },
] as const

/** The switches for the developer tools, which the host stores. */
export function DevtoolsRows() {
  const [settings, setSettings] = useState<DevtoolsSettings>({ suppressMainProcess: false, suppressRenderer: false })
  useEffect(() => {
    desktopBridge.hostChannel
      .invoke('getDevtoolsSettings')
      .then(setSettings)
      .catch((error: unknown) => log.error(`Failed to load DevTools settings: ${String(error)}`))
  }, [])

  async function change(key: keyof DevtoolsSettings, value: boolean) {
    try {
      if (await desktopBridge.hostChannel.invoke('setDevtoolsSetting', key, value)) {
        setSettings((current) => ({ ...current, [key]: value }))
        log.info(`DevTools setting ${key} updated to ${value}`)
      } else log.error(`Failed to update DevTools setting ${key}`)
    } catch (error) {
      log.error(`Error updating DevTools setting ${key}: ${String(error)}`)
    }
  }

  return ROWS.map(({ key, ...texts }) => (
    <CheckRow key={key} {...texts} checked={settings[key]} onChange={(value) => void change(key, value)} />
  ))
}
