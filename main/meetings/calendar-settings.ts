import { findEnvironment } from '../policy/cloud-environment'
import { cloudUrl } from '../system/cloud-url'

/** Only a placeholder: the identity platform gives out the real id when Quorra is registered there. */
const CLIENT_ID = '6f1c2d0e-94b7-4a35-8c1f-0d5b7e2a9c48'

/** The addresses of the calendar and its sign-in, which the cloud environment may replace. */
export async function calendarSettings() {
  const { settings } = await findEnvironment()
  return {
    clientId: settings.CalendarClientId ?? CLIENT_ID,
    authority: cloudUrl(settings.CalendarAuthDomain ?? 'login.microsoftonline.com', '/common'),
    graph: cloudUrl(settings.CalendarDomain ?? 'graph.microsoft.com', '/v1.0'),
  }
}
