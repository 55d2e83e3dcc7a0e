import { desktopBridge } from '../../../bridge'
import { Button } from '../../../components/Button/Button'

/** A link that opens in the system's browser. */
export const ExternalLink = ({ url, children }: { url: string; children: string }) => (
  <Button variant="link" onClick={() => desktopBridge.openExternalUrl(url)}>
    {children}
  </Button>
)
