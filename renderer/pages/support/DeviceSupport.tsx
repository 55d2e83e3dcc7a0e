import { useLocation } from 'react-router'
import { useDeviceId } from '../../devices/device-id'
import { Support } from './Support'

/** The support page of one device. */
export function DeviceSupport() {
  const { state } = useLocation() as { state?: { deviceId?: string } | null }
  const deviceId = useDeviceId() ?? state?.deviceId
  return <Support key={deviceId} selectedDeviceId={deviceId} />
}
