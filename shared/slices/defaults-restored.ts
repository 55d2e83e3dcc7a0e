import { createAction } from '@reduxjs/toolkit'

/** Dispatched when the defaults are restored. The slices forget what the user has closed or postponed, and close old notices. */
export const defaultsRestored = createAction('defaultsRestored')
