import type { DeviceImageUrl } from '#shared/slices/devices'
import { desktopBridge } from '../bridge'
import { getPlaceholderImage } from './placeholder-image'

const LOCAL_FILE = 'media://'

export const isEarbudsImageUrl = (image: DeviceImageUrl): image is Exclude<DeviceImageUrl, string> => typeof image !== 'string'

/** An address that the page can show. Pictures in local files are read here and now. */
export function resolveSingleImageUrl(address: string, dark: boolean): string {
  if (address.includes('no-device-image')) return getPlaceholderImage(dark)
  if (!address.startsWith(LOCAL_FILE)) return address
  // A path begins with a slash, but on Windows with a drive.
  const path = address.slice(LOCAL_FILE.length).replace(/^\/(?=[a-z]:)/i, '')
  const picture = desktopBridge.readDeviceImage(path)
  return picture ? `data:image/png;base64,${picture}` : getPlaceholderImage(dark)
}

export function getDeviceImageSrc(image: DeviceImageUrl | undefined, dark: boolean): DeviceImageUrl {
  if (!image) return getPlaceholderImage(dark)
  if (!isEarbudsImageUrl(image)) return resolveSingleImageUrl(image, dark)
  return {
    left: resolveSingleImageUrl(image.left, dark),
    right: resolveSingleImageUrl(image.right, dark),
    pair: resolveSingleImageUrl(image.pair, dark),
  }
}
