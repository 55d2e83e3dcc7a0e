import { lazy } from 'react'
import type { SettingInputProps } from '../../components/Setting/input'
import { ConfigureButton } from './ConfigureButton'

const LanProxyModal = lazy(async () => ({ default: (await import('./LanProxyModal')).LanProxyModal }))

export const LanProxy = (props: SettingInputProps<never>) => <ConfigureButton {...props} Dialog={LanProxyModal} />
