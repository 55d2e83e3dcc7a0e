/** Every message between the application and the device service: its schema, and the types inferred from it. */
export * from './incoming'
export * from './outgoing'
export * from './records'
