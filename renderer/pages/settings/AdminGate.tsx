import { type ReactNode, useLayoutEffect, useRef, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { selectSettingValue } from '#shared/app-settings/selectors'
import { log } from '#shared/log'
import { resetAdminPasswordVerified, setAdminPasswordVerified } from '#shared/slices/adminPassword'
import type { RootState } from '#shared/store/store'
import { Button } from '../../components/Button/Button'
import { useFocusAfter } from '../../components/focus'
import { useDeviceId } from '../../devices/device-id'
import { selectLacksLogin } from '../../room-devices/password/passwords'
import { useAppDispatch, useAppSelector } from '../../state'
import { AdminPasswordModal } from './AdminPasswordModal'
import styles from './SettingsPanel.module.css'

/** Open once the password was verified, or if the device can't check passwords. */
const selectIsGateOpen = (state: RootState, deviceId: string): boolean =>
  state.adminPasswordReducer[deviceId] === true || selectLacksLogin(state, deviceId)

/** Asks for the device's password before showing the administration settings. */
export function AdminGate({ children }: { children: ReactNode }) {
  const { t } = useTranslation()
  const dispatch = useAppDispatch()
  const deviceId = useDeviceId() ?? ''
  const isOpen = useAppSelector((state) => selectIsGateOpen(state, deviceId))
  const alwaysAsk = useAppSelector((state) => selectSettingValue(state, 'AlwaysRequireAdminPassword') === true)
  const [isAsking, setIsAsking] = useState(false)
  // The settings take the focus when they replace the button that asked for the password.
  const area = useRef<HTMLDivElement>(null)
  useFocusAfter(isAsking, area)

  useLayoutEffect(() => {
    if (alwaysAsk) dispatch(resetAdminPasswordVerified({ deviceId }))
  }, [alwaysAsk, deviceId, dispatch])

  function open() {
    dispatch(setAdminPasswordVerified({ deviceId, verified: true }))
    log.info(`Dispatched setAdminPasswordVerified for ${deviceId}`)
    setIsAsking(false)
  }

  const gate = (
    <div className={styles.gate}>
      <Button id="admin-settings-button" onClick={() => setIsAsking(true)}>
        {t('BUTTONS.ACCESS_ADMIN_SETTINGS')}
      </Button>
      {isAsking && <AdminPasswordModal deviceId={deviceId} onVerified={open} onClose={() => setIsAsking(false)} />}
    </div>
  )
  return (
    <div ref={area} tabIndex={-1}>
      {isOpen ? children : gate}
    </div>
  )
}
