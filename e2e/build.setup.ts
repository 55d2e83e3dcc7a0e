import { buildWhatChanged } from '../scripts/build.mjs'

// Returns nothing, as Vitest would take it for a function that cleans up.
export default async (): Promise<void> => void (await buildWhatChanged())
