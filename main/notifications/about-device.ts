import { type NotificationDefinition, SYSTEM_NOTIFICATIONS } from '#shared/notifications/system-notifications'

export type NotificationKind = keyof typeof SYSTEM_NOTIFICATIONS
export type ShowNotification = (notification: NotificationDefinition) => void

/** A notification that bears the device's name. */
export const aboutDevice = (kind: NotificationKind, productName: string): NotificationDefinition => ({
  ...SYSTEM_NOTIFICATIONS[kind],
  title: productName,
})
