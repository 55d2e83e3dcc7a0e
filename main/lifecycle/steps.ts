import { log } from '#shared/log'

export type Step = [name: string, run: () => unknown]

/** Starts one thing after the other. What each took is in the log. */
export async function runSteps(steps: Step[]): Promise<void> {
  for (const [name, run] of steps) {
    const start = performance.now()
    await run()
    log.info(`[Start] ${name}: ${Math.round(performance.now() - start)} ms`)
  }
}

/** What fails to stop keeps nothing else from stopping. */
export function stopAll(steps: Step[]): void {
  for (const [name, run] of steps) {
    try {
      run()
    } catch (error) {
      log.error(`Could not stop the ${name}:`, error)
    }
  }
}
