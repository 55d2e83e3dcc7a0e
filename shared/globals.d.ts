// What the host's and the page's runtimes have in common; everything else is out of reach for shared code.
interface Console {
  debug(...data: unknown[]): void
  error(...data: unknown[]): void
  info(...data: unknown[]): void
  log(...data: unknown[]): void
  warn(...data: unknown[]): void
}
declare var console: Console

declare function setTimeout(handler: () => void, timeout?: number): unknown
declare function clearTimeout(id: unknown): void
declare function setInterval(handler: () => void, timeout?: number): unknown
declare function clearInterval(id: unknown): void
declare function queueMicrotask(callback: () => void): void

declare var crypto: { randomUUID(): string }
