/** The interface's analytics events, each with the parameters that it must have. */
// prettier-ignore
export const uiEvents = {
  page_view:        { category: 'navigation',  required: ['page_title', 'page_path'] },
  route_change:     { category: 'navigation',  required: ['from', 'to'] },
  tab_change:       { category: 'navigation',  required: ['tab_name', 'parent_page'] },
  modal_opened:     { category: 'navigation',  required: ['modal_name', 'trigger'] },
  modal_closed:     { category: 'navigation',  required: ['modal_name', 'close_method'] },
  nav_click:        { category: 'interaction', required: ['to', 'origin'] },
  button_click:     { category: 'interaction', required: ['button_id', 'page_path', 'page_title'] },
  search_performed: { category: 'interaction', required: ['query_length', 'results_count'] },
  device_connected: { category: 'device',      required: ['device_pid', 'serial_number', 'firmware_version', 'platform_source'] },
} as const
export type UiEventName = keyof typeof uiEvents

export type EventParams = Record<string, unknown>

/** "listener" for events that follow from a change of the state, not from what the user did on a screen. */
export type EventOrigin = 'ui' | 'listener'

export interface AnalyticsEventAction {
  type: 'ANALYTICS_EVENT'
  payload: { name: string; params: EventParams }
  meta: { origin: EventOrigin }
}
