import { createContext, lazy, type ReactNode, useContext, useMemo, useState } from 'react'
import { LateDialog } from '../ErrorBoundary/LateDialog'

const ClientUpdateModal = lazy(async () => ({
  default: (await import('../ClientUpdateModal/ClientUpdateModal')).ClientUpdateModal,
}))
const ResetCompleteModal = lazy(async () => ({ default: (await import('./ResetCompleteModal')).ResetCompleteModal }))

interface LastingDialogs {
  /** Follows the application's own update. */
  showAppUpdate(): void
  /** Tells that a device was reset. */
  showResetComplete(deviceId: string): void
}

const LastingDialogsContext = createContext<LastingDialogs>({ showAppUpdate() {}, showResetComplete() {} })

export const useLastingDialogs = () => useContext(LastingDialogsContext)

/** Holds the dialogs that outlive the notice, the setting or the device's page that they were opened from. */
export function LastingDialogsProvider({ children }: { children: ReactNode }) {
  const [isUpdating, setUpdating] = useState(false)
  const [resetDeviceId, setResetDeviceId] = useState<string>()
  const dialogs = useMemo(() => ({ showAppUpdate: () => setUpdating(true), showResetComplete: setResetDeviceId }), [])
  const endUpdate = () => setUpdating(false)
  const endReset = () => setResetDeviceId(undefined)
  return (
    <LastingDialogsContext value={dialogs}>
      {children}
      {isUpdating && (
        <LateDialog onClose={endUpdate}>
          <ClientUpdateModal open onClose={endUpdate} />
        </LateDialog>
      )}
      {resetDeviceId !== undefined && (
        <LateDialog onClose={endReset}>
          <ResetCompleteModal deviceId={resetDeviceId} onClose={endReset} />
        </LateDialog>
      )}
    </LastingDialogsContext>
  )
}
