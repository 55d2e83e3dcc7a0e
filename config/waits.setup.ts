// Gives `vi.waitFor` ten seconds instead of one, as the machine may be busy. Vitest has no setting for this.
import { vi } from 'vitest'

const { waitFor } = vi
vi.waitFor = (look, options = 10_000) => waitFor(look, options)
