import { useMemo } from 'react'
import { addStoreMiddleware } from '#shared/store/store'
import { useAppDispatch } from '../state'
import { AnalyticsEventHelper } from './event-helper'
import { createAnalyticsMiddleware } from './sender'

/** Begins to send analytics events, also those of the host, which reach the page's store too. */
export function startAnalytics(): void {
  addStoreMiddleware(createAnalyticsMiddleware(localStorage))
}

/** Lets a component report what the user does. */
export function useAnalytics(): AnalyticsEventHelper {
  const dispatch = useAppDispatch()
  return useMemo(() => new AnalyticsEventHelper(dispatch), [dispatch])
}
