import { type NotificationDefinition, SYSTEM_NOTIFICATIONS } from '#shared/notifications/system-notifications'

export type NotificationKind = keyof typeof SYSTEM_NOTIFICATIONS
export type ShowNotification = (notification: NotificationDefinition) => void

/** A notification with the device's name as its title. */
export const aboutDevice = (kind: NotificationKind, productName: string): NotificationDefinition => ({
  ...SYSTEM_NOTIFICATIONS[kind],
  title: productName,
})
