import { useSearchParams } from 'react-router'

/** The query parameter that names the device of a page. */
export const DEVICE_ID_STRING = 'deviceId'

/** The device that the page shows; none on the page of the application's own settings. */
export const useDeviceId = (): string | null => useSearchParams()[0].get(DEVICE_ID_STRING)
