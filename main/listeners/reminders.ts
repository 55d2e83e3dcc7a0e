import type { ListenerGroup } from '#shared/listeners/registration'
import { log } from '#shared/log'
import { findHalfOff, switchScheduleOff } from '#shared/notifications/reminders'

const ListenerName = 'Wellbeing Listener'

/** Switches off the schedule of a reminder whose setting others than the user have switched off. Only the user switches it on again. */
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
