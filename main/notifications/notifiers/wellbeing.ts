import { dequal } from 'dequal/lite'
import { log } from '#shared/log'
import { type RecurrenceRule, SYSTEM_NOTIFICATIONS } from '#shared/notifications/system-notifications'
import type { WellbeingConfig, WellbeingReminderConfig } from '#shared/slices/wellbeing'
import type { RootState } from '#shared/store/store'
import { SystemNotifier } from './system-notifier'

const REMINDERS = [
  { subject: 'hydration', notification: SYSTEM_NOTIFICATIONS.WELLBEING_HYDRATION, taskId: 'Wellbeing > Hydration' },
  { subject: 'movement', notification: SYSTEM_NOTIFICATIONS.WELLBEING_MOVEMENT, taskId: 'Wellbeing > Movement' },
] as const

function getRecurrenceRule({ from, to, frequency, days }: WellbeingReminderConfig): RecurrenceRule {
  const isHourly = frequency >= 60
  const step = isHourly ? Math.floor(frequency / 60) : 1
  const hour: number[] = []
  // A day may be chosen to end at 24, an hour that never strikes.
  for (let next = from; next <= Math.min(to, 23); next += step) hour.push(next)
  return { dayOfWeek: days.length > 0 ? days : undefined, hour, minute: isHourly ? [0] : [0, frequency] }
}

/** Schedules the reminders to drink and to move, each time that the user changes them. */
export class WellbeingNotifier extends SystemNotifier<WellbeingConfig> {
  protected getInputState(state: RootState): WellbeingConfig {
    return state.wellbeingReducer.wellbeing
  }

  protected getNotifierState(config: WellbeingConfig): WellbeingConfig {
    return config
  }

  protected updateNotifications(config: WellbeingConfig): void {
    for (const { subject, notification, taskId } of REMINDERS) {
      const reminder = config[subject]
      if (dequal(reminder, this.cachedState?.[subject])) continue
      if (reminder.widget && (reminder.from >= reminder.to || reminder.frequency <= 0)) {
        const timing = JSON.stringify(reminder)
        log.warn(`[WellbeingNotifier] Unable to schedule notification ${taskId} with invalid timing properties: ${timing}`)
        continue
      }
      if (!reminder.widget) log.info(`[WellbeingNotifier] Disabling scheduled notification: ${taskId}`)
      const spec = reminder.widget ? getRecurrenceRule(reminder) : null
      this.pendingNotifications.push({ ...notification, scheduledNotificationParameters: { spec, taskId } })
    }
  }
}
