import { setApplicationSetting } from '#shared/app-settings/settings'
import { SCREEN_EULA, SCREEN_LOGIN, SCREEN_WELCOME } from '../../navigation'
import type { Screen } from '../screens'
import { EulaScreen } from './EulaScreen'
import { Login } from './Login'
import { Welcome } from './Welcome'

interface StartScreensProps {
  screen: Screen
  showWelcome: () => void
  showMain: () => void
}

/** What a new user goes through before the main screen. They come together, so that none keeps him waiting. */
export function StartScreens({ screen, showWelcome, showMain }: StartScreensProps) {
  if (screen === SCREEN_EULA) return <EulaScreen onAccept={() => void setApplicationSetting('EulaAccepted', true)} />
  if (screen === SCREEN_LOGIN) return <Login onNavigateToWelcome={showWelcome} />
  return screen === SCREEN_WELCOME && <Welcome onComplete={showMain} />
}
