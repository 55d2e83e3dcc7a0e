import { Component, type ReactNode } from 'react'
import { log } from '#shared/log'

interface ErrorBoundaryProps {
  /** Shown in place of children that failed. */
  fallback: ReactNode
  onError?: (error: unknown) => void
  children: ReactNode
}

/** Keeps an error in its children from breaking the whole window. A new `key` lets the children try again. */
export class ErrorBoundary extends Component<ErrorBoundaryProps> {
  override state = { hasFailed: false }
  static getDerivedStateFromError = () => ({ hasFailed: true })

  override componentDidCatch(error: unknown) {
    const { onError = (failure) => log.error('[Page] A part of the page failed:', failure) } = this.props
    onError(error)
  }

  override render() {
    return this.state.hasFailed ? this.props.fallback : this.props.children
  }
}
