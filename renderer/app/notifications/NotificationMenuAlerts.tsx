import { useTranslation } from 'react-i18next'
import { closeUpdateOutcome, type UpdateOutcome } from '#shared/slices/devices'
import { ToastNotificationTypes } from '#shared/slices/notifications'
import type { RootState } from '#shared/store/store'
import { useAppDispatch, useAppSelector } from '../../state'
import { tellOutcome } from '../../updates/outcome'
import { MenuNotification } from './MenuNotification'

const isListed = (outcome: UpdateOutcome): boolean => !outcome.isClosed && tellOutcome(outcome)?.isListed === true

export const selectHasListedOutcome = (state: RootState): boolean => Object.values(state.devicesReducer.updateOutcomes).some(isListed)

/** Results of device updates, and a warning when Quorra is too old for a connected device. */
export function NotificationMenuAlerts({ appOutOfDate }: { appOutOfDate: boolean }) {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const outcomes = useAppSelector((state) => state.devicesReducer.updateOutcomes)
  return (
    <>
      {Object.entries(outcomes).map(([deviceId, outcome]) => {
        const told = isListed(outcome) && tellOutcome(outcome)
        if (!told) return null
        const text = t(told.textKey, { ...told.options })
        return (
          <MenuNotification key={deviceId} type={told.type} messageText={text} onClick={() => dispatch(closeUpdateOutcome(deviceId))} />
        )
      })}
      {appOutOfDate && <MenuNotification type={ToastNotificationTypes.ERROR} messageText={t('NOTIFICATIONS.LIMITED_DEVICE_SUPPORT')} />}
    </>
  )
}
