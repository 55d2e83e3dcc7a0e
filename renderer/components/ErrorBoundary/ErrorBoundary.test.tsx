// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { lazy, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { LateDialog } from './LateDialog'

test('a dialog whose code is gone can be closed, and the page goes on', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const Missing = lazy(() => Promise.reject(new Error('An update has replaced this file')))
  function Page() {
    const [isOpen, setOpen] = useState(false)
    return (
      <>
        <button onClick={() => setOpen(true)}>Open</button>
        {isOpen && (
          <LateDialog onClose={() => setOpen(false)}>
            <Missing />
          </LateDialog>
        )}
      </>
    )
  }
  render(<Page />)
  for (const _attempt of ['first', 'second']) {
    await userEvent.click(screen.getByRole('button', { name: 'Open' }))
    await screen.findByRole('button', { name: 'Reload' })
    await userEvent.click(screen.getByRole('button', { name: 'Close' }))
    expect(screen.queryByRole('dialog')).toBeNull()
  }
})
