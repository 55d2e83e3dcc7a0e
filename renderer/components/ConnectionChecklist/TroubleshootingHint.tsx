import { lazy, Suspense, useState } from 'react'
import { useTranslation } from 'react-i18next'
import { Button } from '../Button/Button'

// The first page has this hint, and shouldn't wait for what dialogs need.
const ConnectionChecklistModal = lazy(async () => ({ default: (await import('./ConnectionChecklistModal')).ConnectionChecklistModal }))

/** A sentence in three pieces, given by their text keys; the middle one opens the connection checklist. */
export function TroubleshootingHint({ pieces }: { pieces: [before: string, link: string, after: string] }) {
  const { t } = useTranslation()
  const [isOpen, setOpen] = useState(false)
  const [before, link, after] = pieces.map((key) => t(key))
  return (
    <p>
      <span aria-hidden>{before}</span>
      <Button variant="link" aria-label={pieces.map((key) => t(key).trim()).join(' ')} onClick={() => setOpen(true)}>
        {link}
      </Button>
      <span aria-hidden>{after}</span>
      {isOpen && (
        <Suspense>
          <ConnectionChecklistModal isOpen onClose={() => setOpen(false)} />
        </Suspense>
      )}
    </p>
  )
}
