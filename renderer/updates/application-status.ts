import type { SoftwareUpdateExecutionStatusRecord } from '#shared/slices/devices'
import { calculateProgress, parseNumber } from './progress'
import type { Translate } from './status'

export interface SoftwareUpdateInfo {
  message: string
  progressValue: number
  phase: 'preparing' | 'downloading' | 'rebooting' | 'failure'
}

/** What to show of the application's own update. */
export function getSoftwareUpdateInfo(
  record: Partial<SoftwareUpdateExecutionStatusRecord> | null | undefined,
  translate: Translate,
): SoftwareUpdateInfo {
  switch (record?.status) {
    case 'Error':
      return { message: record.softwareUpdateErrorReason ?? '', progressValue: 0, phase: 'failure' }
    case 'Pending':
      return { message: translate('DFU.STATUS.PREPARING_TO_INSTALL'), progressValue: 0, phase: 'preparing' }
    case 'Downloading': {
      const message = translate('DFU.STATUS.DOWNLOADING')
      const total = parseNumber(record.softwareTotalSize)
      const downloaded = parseNumber(record.softwareDownloadedSize)
      if (!total || downloaded === undefined) return { message, progressValue: 0, phase: 'preparing' }
      return { message, progressValue: calculateProgress(downloaded, total), phase: 'downloading' }
    }
    case 'Installing':
      return { message: translate('DFU.STATUS.INSTALLING_FIRMWARE'), progressValue: 100, phase: 'rebooting' }
    default:
      return { message: translate('DFU.STATUS.PREPARING_TO_INSTALL'), progressValue: 0, phase: 'rebooting' }
  }
}
