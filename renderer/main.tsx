// First: the store starts from the state that the bridge brings.
import './bridge'
import { flushSync } from 'react-dom'
import { createRoot } from 'react-dom/client'
import { Provider } from 'react-redux'
import { store } from '#shared/store/store'
import { startAnalytics } from './analytics'
import { App } from './app/App'
import { forwardErrorToMain } from './app/forward-error'
import { refuseStrayFiles } from './files'
import { setupTexts } from './texts'
import './theme/global.css'

window.addEventListener('error', (event) => {
  forwardErrorToMain('Uncaught error in renderer', event.error ?? event.message ?? event)
})
window.addEventListener('unhandledrejection', (event) => {
  forwardErrorToMain('Unhandled promise rejection in renderer', event.reason ?? event)
})

refuseStrayFiles()
startAnalytics()
await setupTexts()

let isFirstDisplay = true
const root = createRoot(document.getElementById('root')!, {
  onUncaughtError(error) {
    if (isFirstDisplay) forwardErrorToMain('Error during initial render', error)
    reportError(error)
  },
})
flushSync(() =>
  root.render(
    <Provider store={store}>
      <App />
    </Provider>,
  ),
)
isFirstDisplay = false
