import {
  addNotification,
  addNotificationToSettingCategory,
  addPermanentNotification,
  type InAppNotification,
  removeNotification,
  removeNotificationFromSettingCategory,
  removePermanentNotifcation,
  type SettingCategoryNotification,
  type ToastNotificationType,
} from '../slices/notifications'
import { type RootState, store } from '../store/store'

/** Posts a toast that shows the text as it is, and returns its id. A permanent one stays until it is popped by id. */
export function postNotification(text: string, type: ToastNotificationType, permanent = false): string {
  const toast: InAppNotification = { id: crypto.randomUUID(), type, message: { mode: 'plain', text } }
  store.dispatch(permanent ? addPermanentNotification(toast) : addNotification(toast))
  return toast.id
}

/** Posts a toast whose text is translated when it is shown. */
export function postNotificationI18n(textKey: string, type: ToastNotificationType, translationOptions?: Record<string, unknown>): void {
  const message = { mode: 'translationKey', text: textKey, translationOptions } as const
  store.dispatch(addNotification({ id: crypto.randomUUID(), type, message }))
}

/** Takes away the permanent toast with the id or, without an id, the one at the head of the queue. */
export function popNotification(id?: string): void {
  store.dispatch(id === undefined ? removeNotification() : removePermanentNotifcation(id))
}

export function postSettingCategoryNotification(notices: SettingCategoryNotification[]): void {
  store.dispatch(addNotificationToSettingCategory(notices))
}

export function clearSettingCategoryNotification(categoryName: string, notificationId: string): void {
  store.dispatch(removeNotificationFromSettingCategory({ categoryName, notificationId }))
}

export const selectActiveNotification = (state: RootState): InAppNotification | null =>
  state.notificationsSliceReducer.notifications[0] ?? null
export const selectPermanentNotifications = (state: RootState) => state.notificationsSliceReducer.permanentNotifications
export const selectSettingCategoriesWithNotifications = (state: RootState) =>
  state.notificationsSliceReducer.settingCategoriesWithNotifications
