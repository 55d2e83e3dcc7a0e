import { SettingStatus } from '../constants/settings'
import type { SoftphoneEntry } from '../ocs/records'

// Every preference of the application, one row a line. Ids and value types are derived from this table.

export interface SettingRow {
  dataType: 'bool' | 'enum' | 'string' | 'number' | 'array'
  /** What a fresh settings file starts with. */
  defaultValue?: unknown
  possibleValues?: readonly string[]
  /** Has no row on the settings page. */
  hidden?: boolean
  readable?: boolean
  writable?: boolean
}

const LOG_LEVELS = ['error', 'warn', 'info', 'debug', 'verbose'] as const

// prettier-ignore
const LANGUAGES = ['da', 'de', 'en-GB', 'en', 'es', 'es-419', 'fi', 'fr-ca', 'fr', 'it', 'ja', 'nl', 'pl', 'pt-br', 'pt', 'ru', 'zh-cn', 'zh-tw'] as const

// prettier-ignore
export const SETTINGS_TABLE = {
  DarkMode:                               { dataType: 'bool' },
  FollowSystemTheme:                      { dataType: 'bool', defaultValue: true },
  Login:                                  { dataType: 'bool', readable: false },
  ShareData:                              { dataType: 'bool', defaultValue: false },
  UserAnsweredShareData:                  { dataType: 'bool', defaultValue: false, hidden: true, readable: false, writable: false },
  UserShareDataSelection:                 { dataType: 'bool', defaultValue: false, hidden: true, readable: false, writable: false },
  TenantInvitations:                      { dataType: 'bool', defaultValue: false, hidden: true },
  Calendar:                               { dataType: 'bool', readable: false },
  LaunchOnStartup:                        { dataType: 'bool', defaultValue: true },
  LaunchMinimized:                        { dataType: 'bool', defaultValue: true },
  LogLevel:                               { dataType: 'enum', defaultValue: 'info', possibleValues: LOG_LEVELS },
  TargetSoftphone:                        { dataType: 'enum', defaultValue: 'PLACEHOLDER', possibleValues: ['PLACEHOLDER'] },
  SoftphonesAndMediaPlayersEnabled:       { dataType: 'array', defaultValue: null },
  AllowNotification:                      { dataType: 'bool', defaultValue: true },
  Wellbeing:                              { dataType: 'bool', defaultValue: true },
  Hydration:                              { dataType: 'bool', defaultValue: true },
  VisionBreak:                            { dataType: 'bool', defaultValue: true },
  DeviceAlerts:                           { dataType: 'bool', defaultValue: true },
  DeviceAlertsDeviceCharging:             { dataType: 'bool', defaultValue: true },
  DeviceAlertsMute:                       { dataType: 'bool', defaultValue: true },
  DeviceAlertsBatteryLow:                 { dataType: 'bool', defaultValue: true },
  DeviceAlertsDeviceSoftwareUpdate:       { dataType: 'bool', defaultValue: true },
  AppSoftwareUpdate:                      { dataType: 'bool', defaultValue: true },
  UseSystemLanguage:                      { dataType: 'bool', defaultValue: true },
  Language:                               { dataType: 'enum', defaultValue: 'en', possibleValues: LANGUAGES },
  EulaAccepted:                           { dataType: 'bool', defaultValue: false, readable: false },
  InitialLoginCompleted:                  { dataType: 'bool', defaultValue: false, readable: false },
  QuorraVersion:                          { dataType: 'string', defaultValue: '' },
  AboutQuorra:                            { dataType: 'string', writable: false },
  RestoreDefaults:                        { dataType: 'bool', defaultValue: false, readable: false },
  SuppressMainProcessDevTools:            { dataType: 'bool', defaultValue: false },
  SuppressRendererDevTools:               { dataType: 'bool', defaultValue: false },
  EnableMockLanguages:                    { dataType: 'bool', defaultValue: false, hidden: true },
  UsePreloadFlagForStartupValue:          { dataType: 'string', defaultValue: 'preloadLocked' },
  QRCodeDownloadMobileAppDontShowAgain:   { dataType: 'bool', defaultValue: false },
  FtcTestMode:                            { dataType: 'bool', defaultValue: false, hidden: true },
  AlwaysRequireAdminPassword:             { dataType: 'bool', defaultValue: false, hidden: true },
  LowBatteryNotificationCooldownMinutes:  { dataType: 'number', defaultValue: 30 },
  EnableCalendarWidget:                   { dataType: 'bool', defaultValue: true, hidden: true, writable: false },
  EnableWellbeingWidget:                  { dataType: 'bool', defaultValue: true, hidden: true, writable: false },
} as const satisfies Record<string, SettingRow>

export type ApplicationSettingId = keyof typeof SETTINGS_TABLE
type DataTypeOf<Id extends ApplicationSettingId> = (typeof SETTINGS_TABLE)[Id]['dataType']

interface ValueTypes {
  bool: boolean
  enum: string
  string: string
  number: number
  array: SoftphoneEntry[]
}

/** Settings whose value is text, whatever their data type says. `Login` and `Calendar` are shown as buttons, and take an account. */
type TextSetting = 'Login' | 'Calendar' | 'Language'

export type ApplicationSettingValue<Id extends ApplicationSettingId = ApplicationSettingId> = Id extends TextSetting
  ? string
  : ValueTypes[DataTypeOf<Id>]

export interface ApplicationSettingMeta extends SettingRow {
  readable: boolean
  writable: boolean
  storeType: 'ApplicationSettings'
  /** What the device service reports about the setting, such as a lock by the administrator's policy. */
  statuses?: string[]
  disabled?: boolean
}

/** The organisation decides about the setting. */
export const isLocked = ({ disabled, statuses }: Pick<ApplicationSettingMeta, 'disabled' | 'statuses'>): boolean =>
  disabled === true && statuses?.includes(SettingStatus.DeviceSettingsPolicy) === true

const fillMeta = (row: SettingRow): ApplicationSettingMeta => ({
  readable: true,
  writable: true,
  ...row,
  storeType: 'ApplicationSettings',
})

export const applicationSettingIds = Object.keys(SETTINGS_TABLE) as ApplicationSettingId[]

export const isApplicationSettingId = (id: string): id is ApplicationSettingId => Object.hasOwn(SETTINGS_TABLE, id)

/** The settings in the order of the table. They are readable and writable unless their row says otherwise. */
export const applicationSettingsMetadata = applicationSettingIds.map((id) => ({
  id,
  meta: fillMeta(SETTINGS_TABLE[id]),
}))
