import { useSearchParams } from 'react-router'
import { DEVICE_ID_STRING } from '../navigation'

/** The device that the page shows; none on the page of the application's own settings. */
export const useDeviceId = (): string | null => useSearchParams()[0].get(DEVICE_ID_STRING)
