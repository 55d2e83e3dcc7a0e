export interface NotificationDefinition {
  /** A text key or plain text. */
  title?: string
  body: string
  /** File name in the folder of notification icons. */
  icon: string
  /** Application settings that must all be on for it to be shown. */
  enableSettings: string[]
  /** Stays on screen until the user dismisses it. */
  isReminder?: boolean
  /** Only for recurring reminders; a null `spec` ends the recurrence. */
  scheduledNotificationParameters?: { spec: string | null; taskId: string }
}
