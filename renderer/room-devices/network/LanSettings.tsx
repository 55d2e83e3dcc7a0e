import { lazy } from 'react'
import type { SettingInputProps } from '../../components/Setting/input'
import { ConfigureButton } from './ConfigureButton'

const LanSettingsModal = lazy(async () => ({ default: (await import('./LanSettingsModal')).LanSettingsModal }))

export const LanSettings = (props: SettingInputProps<never>) => <ConfigureButton {...props} Dialog={LanSettingsModal} />
