import { lazy } from 'react'
import type { SettingInputProps } from '../../components/Setting/input'
import { ConfigureButton } from '../network/ConfigureButton'

const PresenterTrackingModal = lazy(async () => ({ default: (await import('./PresenterTrackingModal')).PresenterTrackingModal }))

export const PresenterTrackingInput = (props: SettingInputProps<never>) => (
  <ConfigureButton {...props} id="presenter-tracking-configure-button" Dialog={PresenterTrackingModal} />
)
