// @vitest-environment jsdom
import { render, screen } from '@testing-library/react'
import userEvent from '@testing-library/user-event'
import { type ComponentType, useState } from 'react'
import { expect, test, vi } from 'vitest'
import { lateDialog } from './late'

interface DialogProps {
  onClose: () => void
}

function show(load: () => Promise<ComponentType<DialogProps>>) {
  const Dialog = lateDialog(load)
  function Page() {
    const [isOpen, setOpen] = useState(false)
    return (
      <>
        <button onClick={() => setOpen(true)}>Open</button>
        {isOpen && <Dialog onClose={() => setOpen(false)} />}
      </>
    )
  }
  render(<Page />)
  return () => userEvent.click(screen.getByRole('button', { name: 'Open' }))
}

test('the code of a dialog is fetched once, and the dialog shows at once from then on', async () => {
  const load = vi.fn(async () => ({ onClose }: DialogProps) => <button onClick={onClose}>Done</button>)
  const open = show(load)
  await open()
  await userEvent.click(await screen.findByRole('button', { name: 'Done' }))
  await open()
  screen.getByRole('button', { name: 'Done' })
  expect(load).toHaveBeenCalledOnce()
})

test('when the code of a dialog can’t be loaded, an error that can be closed takes its place', async () => {
  vi.spyOn(console, 'error').mockReturnValue()
  const open = show(() => Promise.reject(new Error('An update has replaced this file')))
  for (const _attempt of ['first', 'second']) {
    await open()
    await screen.findByRole('button', { name: 'Reload' })
    await userEvent.click(screen.getByRole('button', { name: 'Close' }))
    expect(screen.queryByRole('dialog')).toBeNull()
  }
})
