import { log } from '../log'
import { findExpiredDismissedIds } from '../meetings/meetings'
import { forgetDismissedMeetings, updateDay } from '../slices/meetings'
import type { ListenerGroup } from './registration'

const ListenerName = 'Meetings Listener'

/** Dismissed meetings are remembered on disk; those that have ended needn't be. */
export const meetingsListener: ListenerGroup = {
  ListenerName,
  listeners: [
    (add) =>
      add({
        actionCreator: updateDay,
        effect: (_action, { dispatch, getState }) => {
          const { meetings, dismissedIds } = getState().meetingsReducer
          const expired = findExpiredDismissedIds(meetings, dismissedIds, new Date())
          if (expired.length === 0) return
          log.info(`[${ListenerName}] Pruning ${expired.length} expired dismissed IDs`)
          dispatch(forgetDismissedMeetings(expired))
        },
      }),
  ],
}
