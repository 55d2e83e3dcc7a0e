import { createContext, lazy, Suspense, useContext, useMemo, useState, type ReactNode } from 'react'

const ClientUpdateModal = lazy(async () => ({
  default: (await import('../../components/ClientUpdateModal/ClientUpdateModal')).ClientUpdateModal,
}))

const ShowAppUpdateContext = createContext(() => {})

/** Opens the dialog that follows the application's own update. */
export const useShowAppUpdate = () => useContext(ShowAppUpdateContext)

/** Holds that dialog, so that it outlives the notice or the setting it was opened from. */
export function AppUpdateProvider({ children }: { children: ReactNode }) {
  const [isOpen, setOpen] = useState(false)
  const show = useMemo(() => () => setOpen(true), [])
  return (
    <ShowAppUpdateContext value={show}>
      {children}
      {isOpen && (
        <Suspense>
          <ClientUpdateModal open onClose={() => setOpen(false)} />
        </Suspense>
      )}
    </ShowAppUpdateContext>
  )
}
