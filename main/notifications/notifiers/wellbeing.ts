import { createSelector } from '@reduxjs/toolkit'
import { dequal } from 'dequal/lite'
import { log } from '#shared/log'
import { findHindrance, type Hindrance, type Reminder } from '#shared/notifications/reminders'
import { type RecurrenceRule, SYSTEM_NOTIFICATIONS } from '#shared/notifications/system-notifications'
import type { WellbeingReminderConfig } from '#shared/slices/wellbeing'
import type { RootState } from '#shared/store/store'
import { SystemNotifier } from './system-notifier'

const TASKS = [
  { reminder: 'hydration', notification: SYSTEM_NOTIFICATIONS.WELLBEING_HYDRATION, taskId: 'Wellbeing > Hydration' },
  { reminder: 'movement', notification: SYSTEM_NOTIFICATIONS.WELLBEING_MOVEMENT, taskId: 'Wellbeing > Movement' },
] as const

const REASONS: Record<Exclude<Hindrance, 'times'>, string> = {
  organisation: 'the organisation has switched it off',
  AllowNotification: 'all notifications are switched off',
  Wellbeing: 'wellbeing notifications are switched off',
  switch: 'it is switched off',
}

const LAST_MINUTE = 24 * 60 - 1

/** The times at which a reminder comes, the end of the user's day included. */
function getRecurrenceRules({ from, to, frequency, days }: WellbeingReminderConfig): RecurrenceRule[] {
  const hoursByMinute = new Map<number, number[]>()
  // Stops before midnight: the day may end at 24:00, for which nothing can be scheduled.
  for (let time = from * 60; time <= Math.min(to * 60, LAST_MINUTE); time += frequency) {
    const minute = time % 60
    hoursByMinute.set(minute, [...(hoursByMinute.get(minute) ?? []), Math.floor(time / 60)])
  }
  const dayOfWeek = days.length > 0 ? days : undefined
  return [...hoursByMinute].map(([minute, hour]) => ({ dayOfWeek, hour, minute: [minute] }))
}

/** A reminder's schedule, or what keeps it from coming. While it is off, changes of the schedule don't matter. */
type Plan = { hindrance: keyof typeof REASONS } | { hindrance?: 'times'; schedule: WellbeingReminderConfig }
type Plans = Record<Reminder, Plan>

const planOf = (schedule: WellbeingReminderConfig, hindrance?: Hindrance): Plan =>
  hindrance && hindrance !== 'times' ? { hindrance } : { hindrance, schedule }

const selectPlans = createSelector(
  [
    (state: RootState) => state.wellbeingReducer.wellbeing,
    (state: RootState) => findHindrance(state, 'hydration'),
    (state: RootState) => findHindrance(state, 'movement'),
  ],
  (wellbeing, hydration, movement): Plans => ({
    hydration: planOf(wellbeing.hydration, hydration),
    movement: planOf(wellbeing.movement, movement),
  }),
)

/** Schedules the reminders to drink and to look away, and does so again whenever their settings change. */
export class WellbeingNotifier extends SystemNotifier<Plans> {
  protected getInputState(state: RootState): Plans {
    return selectPlans(state)
  }

  protected getNotifierState(plans: Plans): Plans {
    return plans
  }

  protected updateNotifications(plans: Plans): void {
    for (const { reminder, notification, taskId } of TASKS) {
      const plan = plans[reminder]
      if (dequal(plan, this.cachedState?.[reminder])) continue
      if (plan.hindrance === 'times') {
        const timing = JSON.stringify(plan.schedule)
        log.warn(`[WellbeingNotifier] Unable to schedule notification ${taskId} with invalid timing properties: ${timing}`)
        continue
      }
      if (plan.hindrance) log.info(`[WellbeingNotifier] Disabling scheduled notification: ${taskId}, as ${REASONS[plan.hindrance]}`)
      const spec = plan.hindrance ? null : getRecurrenceRules(plan.schedule)
      this.pendingNotifications.push({ ...notification, scheduledNotificationParameters: { spec, taskId } })
    }
  }
}
