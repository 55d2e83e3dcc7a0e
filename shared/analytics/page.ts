import { useMemo } from 'react'
import { useDispatch } from 'react-redux'
import { addStoreMiddleware, type AppDispatch } from '../store/store'
import { AnalyticsEventHelper } from './event-helper'
import { createAnalyticsMiddleware, type IdentityStorage } from './sender'

/** Called once by the page's start. Events of the host reach the page's store too, so that only the page sends them. */
export function startAnalytics(storage: IdentityStorage): void {
  addStoreMiddleware(createAnalyticsMiddleware(storage))
}

/** For screens: reports events. */
export function useAnalytics(): AnalyticsEventHelper {
  const dispatch = useDispatch<AppDispatch>()
  return useMemo(() => new AnalyticsEventHelper(dispatch), [dispatch])
}
