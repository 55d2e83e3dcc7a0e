import type { DeviceRecord } from '#shared/slices/devices'

/** Steers the device's camera. */
export function CameraControls({ device }: { device: DeviceRecord }) {
  return <h2>{device.productName}</h2>
}
