import { toBoolean } from '#shared/app-settings/selectors'
import { setApplicationSetting } from '#shared/app-settings/settings'
import { log } from '#shared/log'
import { useAppSelector } from '../../state'
import { CheckRow } from './Row'

const ROWS = [
  {
    id: 'EnableMockLanguages',
    title: 'Enable Mock Languages in Language Dropdown',
    description: 'Adds two made-up languages that show which texts are not translated.',
  },
  { id: 'FtcTestMode', title: 'FTC Test Mode', description: 'Opens the first-time configuration of room devices that are already set up.' },
  {
    id: 'AlwaysRequireAdminPassword',
    title: 'Always Require Admin Password',
    description: "Asks for a room device's password each time its settings are opened.",
  },
] as const

async function change(id: (typeof ROWS)[number]['id'], value: boolean) {
  try {
    const { status, errorDesc } = await setApplicationSetting(id, value)
    if (!status) log.error(`Failed to update ${id} setting: ${errorDesc}`)
  } catch (error) {
    log.error(`Error updating ${id} setting: ${String(error)}`)
  }
}

export function ApplicationSettingRows() {
  const settings = useAppSelector((state) => state.appSettingsReducer)
  return ROWS.map(({ id, ...texts }) => (
    <CheckRow key={id} {...texts} checked={toBoolean(settings[id].value ?? false)} onChange={(value) => void change(id, value)} />
  ))
}
