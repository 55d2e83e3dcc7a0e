import { createAction } from '@reduxjs/toolkit'

/** What the user has closed or put off is there again, as for somebody who never saw it, and old news are closed. */
export const defaultsRestored = createAction('defaultsRestored')
