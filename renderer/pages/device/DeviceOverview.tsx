import type { DeviceRecord } from '#shared/slices/devices'

export function DeviceOverview({ thisDevice }: { thisDevice: DeviceRecord | undefined }) {
  return <h1>{thisDevice?.productName}</h1>
}
