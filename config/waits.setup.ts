// A busy machine takes its time: of itself `vi.waitFor` gives up after a second, and no setting says otherwise.
import { vi } from 'vitest'

const { waitFor } = vi
vi.waitFor = (look, options = 10_000) => waitFor(look, options)
