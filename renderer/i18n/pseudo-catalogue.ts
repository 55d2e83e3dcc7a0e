export type Texts = { [name: string]: string | Texts }

/** What the test languages leave to English, as a language does that lags behind. */
const LEFT_TO_ENGLISH = new Set([
  'GENERAL.CONTEXT_MENU',
  'GENERAL.CLOSE',
  'DASHBOARD.CALENDAR_CARD.SEE_CALENDAR',
  'WELLBEING.HYDRATION.MODAL.HYDRATION_DESCRIPTION',
  'WELLBEING.HYDRATION.MODAL.HYDRATION_DESCRIPTION_DETAIL',
  'WELLBEING.HYDRATION.MODAL.MOVEMENT_DESCRIPTION',
  'DFU.UNSUPPORTED_LANGUAGE_MODAL',
  'DeviceSettings.Do Not Disturb.statusOn',
])

/** Texts that the test languages keep in an earlier wording. */
const EARLIER_WORDING: Readonly<Record<string, string>> = {
  'FTU.GUEST_MODAL.TITLE': 'Help us improve your experience.',
  'FTU.GUEST_MODAL.COLLECT_DATA':
    'Dalvo may collect basic device and app information, such as model, serial number, software version and feature usage, to help improve performance and support.',
  'FTU.GUEST_MODAL.SHARE_BUTTON': 'Share Data',
  'FTU.GUEST_MODAL.DONT_SHARE_BUTTON': "Don't Share",
  'ApplicationSettings.ShareData.name': 'Share Data',
  'ApplicationSettings.ShareData.description':
    'Help make our products better by sending product related data to Vexo for the Vexo Product Improvement Program.',
  'DeviceSettings.ANC Mode Bool.description': 'Select the best noise cancelling level for your environment.',
  'DeviceSettings.ANC Mode Advanced.description': 'Select the best noise cancelling level for your environment.',
  'DeviceSettings.Transparency Mode Bool.description': 'Select the transparency mode level and sound signature.',
  'DeviceSettings.Transparency Mode Advanced.description': 'Select the transparency mode level and sound signature.',
}

/** Each language is offered under its own name, whatever the language of the interface. */
const LANGUAGE_NAMES = 'ApplicationSettings.Language.options'

/** The catalogue of a test language, made from the English one. */
export function pseudoCatalogue(english: Texts, transform: (text: string) => string, parent = ''): Texts {
  const made: Texts = {}
  for (const [name, value] of Object.entries(english)) {
    const key = parent + name
    if (LEFT_TO_ENGLISH.has(key)) continue
    if (key === LANGUAGE_NAMES) made[name] = value
    else if (typeof value === 'string') made[name] = transform(EARLIER_WORDING[key] ?? value)
    else made[name] = pseudoCatalogue(value, transform, `${key}.`)
  }
  return made
}
