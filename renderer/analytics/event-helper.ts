import { log } from '#shared/log'
import { type AnalyticsEventAction, type EventOrigin, type EventParams, type UiEventName, uiEvents } from './events'

type DispatchEvent = (action: AnalyticsEventAction) => unknown

/** Reports what the user does. `createAnalyticsMiddleware` drops the reports of users who don't share data. */
export class AnalyticsEventHelper {
  constructor(private readonly dispatch: DispatchEvent) {}

  event(name: string, params: EventParams = {}, { origin = 'ui' }: { origin?: EventOrigin } = {}): void {
    log.info('[AnalyticsService] event:', name, params)
    this.dispatch({ type: 'ANALYTICS_EVENT', payload: { name, params }, meta: { origin } })
  }

  uiEvent(name: UiEventName, params: EventParams = {}, { origin = 'ui' }: { origin?: EventOrigin } = {}): void {
    const missing = uiEvents[name].required.filter((param) => !(param in params))
    if (missing.length) log.warn(`[AnalyticsService] Missing required params for ${name}:`, missing)
    this.dispatch({ type: 'ANALYTICS_EVENT', payload: { name, params: { ...params } }, meta: { origin } })
  }

  buttonClick(button_id: string, page_path: string, page_title: string, extra: EventParams = {}): void {
    this.uiEvent('button_click', { button_id, page_path, page_title, ...extra })
  }

  pageView(page_title: string, page_path: string, extra: EventParams = {}): void {
    this.uiEvent('page_view', { page_title, page_path, ...extra })
  }

  routeChange(from: string, to: string, extra: EventParams = {}): void {
    this.uiEvent('route_change', { from, to, ...extra })
  }

  tabChange(tab_name: string, parent_page: string, extra: EventParams = {}): void {
    this.uiEvent('tab_change', { tab_name, parent_page, ...extra })
  }

  modalOpened(modal_name: string, trigger: string, extra: EventParams = {}): void {
    this.uiEvent('modal_opened', { modal_name, trigger, ...extra })
  }

  modalClosed(modal_name: string, close_method: string, extra: EventParams = {}): void {
    this.uiEvent('modal_closed', { modal_name, close_method, ...extra })
  }

  /** Following a link counts as viewing the page it leads to. */
  navClick(page_location: string, page_path: string, page_title: string, extra: EventParams = {}): void {
    this.uiEvent('page_view', { page_location, page_path, page_title, ...extra })
  }

  searchPerformed(query_length: number, results_count: number, extra: EventParams = {}): void {
    this.uiEvent('search_performed', { query_length, results_count, ...extra })
  }
}
