// First: the store starts from the state that the bridge brings.
import './bridge'
import { createRoot } from 'react-dom/client'
import { App } from './app/App'

createRoot(document.getElementById('root')!).render(<App />)
