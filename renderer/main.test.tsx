// @vitest-environment jsdom
import { screen } from '@testing-library/react'
import { type ReactNode, useEffect, useState } from 'react'
import { beforeEach, expect, test, vi } from 'vitest'
import { exposedBridgeDouble } from '#bridge/double'

const fail = (): never => {
  throw new Error('broken')
}

let App: () => ReactNode
vi.mock('./app/App', () => ({ App: () => <App /> }))

beforeEach(() => {
  vi.resetModules()
  document.body.innerHTML = '<div id="root"></div>'
})

function FailsAfterwards() {
  useEffect(fail, [])
  return null
}

function FailsOnClick() {
  const [isClicked, click] = useState(false)
  const [isReady, setReady] = useState(false)
  // Shows the button only after the effects of the first picture, as a click before them would count as part of it.
  useEffect(() => setReady(true), [])
  return isReady && <button onClick={() => click(true)}>{isClicked ? fail() : 'Fail'}</button>
}

test.each([
  ['while the first picture is drawn', fail, 'Error during initial render'],
  ['in an effect of the first picture', FailsAfterwards, 'Error during initial render'],
  ['later', FailsOnClick, 'Uncaught error in renderer'],
])('the log tells faults of the first picture from later ones: a fault %s', async (_when, component, title) => {
  const send = vi.spyOn(exposedBridgeDouble.hostChannel, 'send')
  vi.spyOn(console, 'error').mockReturnValue()
  App = component
  await import('./main')
  if (component === FailsOnClick) (await screen.findByText('Fail')).click()
  await vi.waitFor(() => expect(send).toHaveBeenCalledWith('rendererError', expect.objectContaining({ title })))
})
