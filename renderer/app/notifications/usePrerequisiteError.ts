import { selectCallInProgress, selectHasAnyDeviceWithCallInProgress } from '#shared/devices/selectors'
import { getPrerequisiteError } from '#shared/updates/prerequisites'
import { useAppSelector } from '../../state'

/** Text key of what keeps an update from starting. A call on any device keeps them all. */
export function usePrerequisiteError(statuses: readonly string[]): string | null {
  const isCallActive = useAppSelector(selectCallInProgress)
  const isDeviceInCall = useAppSelector(selectHasAnyDeviceWithCallInProgress)
  return getPrerequisiteError(isCallActive || isDeviceInCall ? [...statuses, 'CallInProgressError'] : statuses)
}
