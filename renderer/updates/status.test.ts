import { describe, expect, it } from 'vitest'
import type { DfuExecutionStatusRecord, SoftwareUpdateExecutionStatusRecord } from '#shared/slices/devices'
import { getSoftwareUpdateInfo } from './application-status'
import { getDfuStatusInfo } from './status'

const translate = (key: string) => key.replace('DFU.STATUS.', '')

describe('the progress shown of a device update', () => {
  type Case = [what: string, record: Partial<DfuExecutionStatusRecord>, phase: string, value: number, showsValue: boolean]
  const executing = (firmwareDownloadStatus: string, more: Partial<DfuExecutionStatusRecord> = {}) => ({
    status: 'Executing',
    firmwareDownloadStatus,
    ...more,
  })
  it.each<Case>([
    [
      'a download that has begun is at 0 %',
      executing('InProgress', { firmwareSize: '1000', firmwareDownloadedSize: '0' }),
      'downloading',
      0,
      true,
    ],
    [
      'a download of unknown progress shows no percentage',
      executing('InProgress', { firmwareSize: '1000', firmwareDownloadedSize: '' }),
      'download-starting',
      0,
      false,
    ],
    ['a download of size 0 is at 0 %', executing('InProgress', { firmwareSize: '0', firmwareDownloadedSize: '7' }), 'downloading', 0, true],
    [
      'a download beyond its size is at 100 %',
      executing('InProgress', { firmwareSize: '10', firmwareDownloadedSize: '15' }),
      'downloading',
      100,
      true,
    ],
    ['an installation shows its percentage', executing('NotNeeded', { progress: '42' }), 'installing', 42, true],
    ['an installation below 0 % is at 0 %', executing('Succeeded', { progress: '-5' }), 'installing', 0, true],
    ['an installation of unknown progress shows no percentage', executing('Succeeded', { progress: 'n/a' }), 'installing', 0, false],
    ['an installation at 100 % has become a restart', executing('Succeeded', { progress: '150' }), 'rebooting', 100, false],
    ['a failed download shows no percentage', executing('Failed'), 'failed', 0, false],
    ['a cancelled update shows no percentage', { status: 'Canceled' }, 'unknown', 0, false],
  ])('%s', (_, record, phase, progressValue, showProgress) => {
    expect(getDfuStatusInfo(record as DfuExecutionStatusRecord, translate)).toMatchObject({ phase, progressValue, showProgress })
  })
})

describe('the progress shown of the application update', () => {
  it.each<[Partial<SoftwareUpdateExecutionStatusRecord>, object]>([
    [{}, { phase: 'rebooting', progressValue: 0 }],
    [
      { status: 'Downloading', softwareTotalSize: 0, softwareDownloadedSize: 5 },
      { phase: 'preparing', progressValue: 0 },
    ],
    [
      { status: 'Downloading', softwareTotalSize: 100, softwareDownloadedSize: 150 },
      { phase: 'downloading', progressValue: 100 },
    ],
    [
      { status: 'Error', softwareUpdateErrorReason: 'Disk full' },
      { phase: 'failure', message: 'Disk full' },
    ],
  ])('is read from %j', (record, expected) => expect(getSoftwareUpdateInfo(record, translate)).toMatchObject(expected))
})
