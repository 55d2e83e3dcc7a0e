import { type ComponentType, lazy } from 'react'
import { fetchLater } from '../../components/Late/late'
import { Dashboard } from '../../pages/dashboard/Dashboard'

// Each page but the first is a chunk of its own, so that the first paint doesn't wait for the others.
function page<Name extends string>(name: Name, load: () => Promise<Record<Name, ComponentType>>): ComponentType {
  fetchLater(load)
  return lazy(async () => {
    const component: ComponentType = (await load())[name]
    return { default: component }
  })
}

const Devices = page('Devices', () => import('../../pages/devices/Devices'))
const Device = page('Device', () => import('../../pages/device/Device'))
const CalendarPage = page('CalendarPage', () => import('../../pages/calendar/CalendarPage'))
const Rooms = page('Rooms', () => import('../../pages/rooms/Rooms'))
const Settings = page('Settings', () => import('../../pages/settings/Settings'))
const WellBeing = page('WellBeing', () => import('../../pages/wellbeing/WellBeing'))
const Reminders = page('Reminders', () => import('../../pages/wellbeing/Reminders'))
const BestPractices = page('BestPractices', () => import('../../pages/wellbeing/BestPractices'))
const Support = page('Support', () => import('../../pages/support/Support'))
const DeviceSupport = page('DeviceSupport', () => import('../../pages/support/DeviceSupport'))
const SecretScreen = page('SecretScreen', () => import('../../pages/developer/SecretScreen'))
const FTCBeginSetup = page('FTCBeginSetup', () => import('../../pages/first-time-configuration/FTCBeginSetup'))
const FTCNetworkConfig = page('FTCNetworkConfig', () => import('../../pages/first-time-configuration/FTCNetworkConfig'))
const FTCDeviceInfo = page('FTCDeviceInfo', () => import('../../pages/first-time-configuration/FTCDeviceInfo'))
const FTCProvisioningConfig = page('FTCProvisioningConfig', () => import('../../pages/first-time-configuration/FTCProvisioningConfig'))
const FTCSetupComplete = page('FTCSetupComplete', () => import('../../pages/first-time-configuration/FTCSetupComplete'))

export const DefaultPage = Dashboard

export interface PageRoute {
  /** Address under "/main/". */
  path: string
  Page: ComponentType
  /** Shown without the device service too. */
  offline?: true
  /** Shown only while this widget is switched on. */
  widget?: 'calendar' | 'wellbeing'
}

export const PAGE_ROUTES: PageRoute[] = [
  { path: 'support', Page: Support, offline: true },
  { path: 'secret-screen', Page: SecretScreen, offline: true },
  { path: 'dashboard', Page: Dashboard },
  { path: 'devices', Page: Devices },
  { path: 'calendar', Page: CalendarPage, widget: 'calendar' },
  { path: 'rooms', Page: Rooms },
  { path: 'settings', Page: Settings },
  { path: 'wellbeing', Page: WellBeing, widget: 'wellbeing' },
  { path: 'wellbeing/reminders', Page: Reminders, widget: 'wellbeing' },
  { path: 'wellbeing/best-practices', Page: BestPractices, widget: 'wellbeing' },
  { path: 'devices/device', Page: Device },
  { path: 'devices/device/device-support', Page: DeviceSupport },
  { path: 'devices/begin-setup/device', Page: FTCBeginSetup },
  { path: 'devices/network-config/device', Page: FTCNetworkConfig },
  { path: 'devices/device-info/device', Page: FTCDeviceInfo },
  { path: 'devices/provisioning-config/device', Page: FTCProvisioningConfig },
  { path: 'devices/setup-complete/device', Page: FTCSetupComplete },
]
