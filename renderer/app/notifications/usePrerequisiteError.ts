import { selectCallInProgress, selectHasAnyDeviceWithCallInProgress } from '../../devices/selectors'
import { useAppSelector } from '../../state'
import { getPrerequisiteError } from '../../updates/prerequisites'

/** Text key of what keeps an update from starting. A call on any device keeps them all. */
export function usePrerequisiteError(statuses: readonly string[]): string | null {
  const isCallActive = useAppSelector(selectCallInProgress)
  const isDeviceInCall = useAppSelector(selectHasAnyDeviceWithCallInProgress)
  return getPrerequisiteError(isCallActive || isDeviceInCall ? [...statuses, 'CallInProgressError'] : statuses)
}
