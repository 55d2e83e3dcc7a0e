import { afterEach, beforeEach, expect, it, vi } from 'vitest'
import { setLogWriter } from '#shared/log'
import { setDfuCompleteStatus } from '#shared/slices/dfuExecution'
import { store } from '#shared/store/store'
import { dfuExecutionTestService } from './test-mode'

setLogWriter(() => {})
beforeEach(() => void vi.useFakeTimers())
afterEach(() => void vi.useRealTimers())

const recordOf = (deviceId: string) => store.getState().devicesReducer.deviceDfuExecutionStatus[deviceId]

it('simulates a successful update', () => {
  dfuExecutionTestService({ deviceId: 'headset' })
  vi.advanceTimersByTime(0)
  expect(recordOf('headset')).toMatchObject({ status: 'PreparingDevice', firmwareVersion: 'Unavailable' })
  vi.advanceTimersByTime(7200)
  expect(recordOf('headset')).toMatchObject({ firmwareDownloadStatus: 'InProgress', firmwareDownloadedSize: '501632610' })
  vi.advanceTimersByTime(20899 - 7200)
  expect(recordOf('headset')).toMatchObject({ status: 'Executing', progress: '100' })
  vi.advanceTimersByTime(1)
  expect(recordOf('headset')).toMatchObject({ status: 'Succeeded', firmwareVersion: '2.1.1.001162', errorCode: 0 })
  expect(vi.getTimerCount()).toBe(0)
})

it('simulates a failed download if that was chosen when the update began', () => {
  store.dispatch(setDfuCompleteStatus('Failed'))
  dfuExecutionTestService({ deviceId: 'camera', firmwareVersion: '3.0' })
  store.dispatch(setDfuCompleteStatus('Succeeded'))
  vi.advanceTimersByTime(1599)
  expect(recordOf('camera')?.status).toBe('Executing')
  vi.advanceTimersByTime(1)
  expect(recordOf('camera')).toMatchObject({ status: 'Failed', firmwareDownloadedSize: '50163261', errorCode: 12345 })
  expect(vi.getTimerCount()).toBe(0)
})
