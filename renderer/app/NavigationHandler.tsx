import { useEffect } from 'react'
import { useNavigate } from 'react-router'
import { desktopBridge } from '../bridge'

/** Follows the host's requests to show a page. */
export function NavigationHandler() {
  const navigate = useNavigate()
  useEffect(() => {
    desktopBridge.hostChannel.on('navigation', (_event, { route, params = {} }) => {
      const query = new URLSearchParams(Object.entries(params).map(([key, value]) => [key, String(value)])).toString()
      void navigate(query ? `${route}?${query}` : route)
    })
    return () => void desktopBridge.hostChannel.removeAllListeners('navigation')
  }, [navigate])
  return null
}
