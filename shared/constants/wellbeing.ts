/** Minutes between two reminders. */
export const WELLBEING_FREQUENCY = { THIRTY_MINUTES: 30, HOURLY: 60, THREE_HOURS: 180 } as const

/** A reminder's times until the user changes them: hours of the day, minutes between two reminders, and weekdays, 0 for Sunday. */
export const WELLBEING_DEFAULTS = { START_TIME: 8, END_TIME: 17, FREQUENCY: 60, DAYS: [1, 3, 5] } as const
