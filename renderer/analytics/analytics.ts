import { useMemo } from 'react'
import { addStoreMiddleware } from '#shared/store/store'
import { useAppDispatch } from '../state'
import { AnalyticsEventHelper } from './event-helper'
import { createAnalyticsMiddleware } from './sender'

/** Called once at the page's start. Events of the host reach the page's store too, so that only the page sends them. */
export function startAnalytics(): void {
  addStoreMiddleware(createAnalyticsMiddleware(localStorage))
}

/** For screens: reports what the user does. */
export function useAnalytics(): AnalyticsEventHelper {
  const dispatch = useAppDispatch()
  return useMemo(() => new AnalyticsEventHelper(dispatch), [dispatch])
}
