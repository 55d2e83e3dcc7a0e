import { log } from '../log'
import { findHalfOff, switchScheduleOff } from '../notifications/reminders'
import type { ListenerGroup } from './registration'

const ListenerName = 'Wellbeing Listener'

/** Only the user switches a reminder on. */
export const wellbeingListener: ListenerGroup = {
  ListenerName,
  listeners: [
    (add) =>
      add({
        predicate: (_action, state) => findHalfOff(state).length > 0,
        effect: (_action, { dispatch, getState }) => {
          for (const reminder of findHalfOff(getState())) {
            log.info(`[${ListenerName}] The ${reminder} reminder is off in the settings, switching its schedule off too`)
            dispatch(switchScheduleOff(reminder))
          }
        },
      }),
  ],
}
