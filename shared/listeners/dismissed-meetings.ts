import { log } from '../log'
import { pruneExpiredDismissedIds } from '../meetings/meetings'
import { hydrateDismissedIds, updateDay } from '../slices/meetings'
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
          const kept = pruneExpiredDismissedIds(meetings, dismissedIds, new Date())
          if (kept === dismissedIds) return
          log.info(`[${ListenerName}] Pruning ${dismissedIds.length - kept.length} expired dismissed IDs`)
          dispatch(hydrateDismissedIds(kept))
        },
      }),
  ],
}
