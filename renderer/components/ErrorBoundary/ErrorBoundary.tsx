import { Component, type ReactNode } from 'react'
import { log } from '#shared/log'

interface ErrorBoundaryProps {
  /** Shown in place of children that failed. */
  fallback: ReactNode
  onError?: (error: unknown) => void
  children: ReactNode
}

/** Keeps what fails inside it from taking the whole window along. Another `key` gives its children a new try. */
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
