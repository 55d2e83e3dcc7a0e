import {
  CONTROL_SETTING_PAN,
  CONTROL_SETTING_TILT,
  CONTROL_SETTING_ZOOM,
  DISPLAY_CONTROL_CAMERA_RESET,
  DISPLAY_CONTROL_SETTING_PAN,
  DISPLAY_CONTROL_SETTING_TILT,
  DISPLAY_CONTROL_SETTING_ZOOM,
} from '#shared/constants/device-settings'
import type { DeviceSettingRecord } from '#shared/device-settings/types'
import type { Move } from './movement'

export type Control = 'pan' | 'tilt' | 'zoom'
export type Direction = 1 | -1

export interface ControlRange {
  controlName: string
  controlMax: number
  controlMin: number
  defaultStep: number
  /** The smallest step that the camera can make. */
  minStep: number
  /** The value to which a reset returns. */
  controlDefault?: number
  /** Whether the camera moves up when the value falls. */
  isReversed: boolean
}

/** The name of each control's setting, on monitors with a camera and on cameras. */
const CONTROL_SETTINGS: Record<Control, readonly [ofMonitor: string, ofCamera: string]> = {
  pan: [DISPLAY_CONTROL_SETTING_PAN, CONTROL_SETTING_PAN],
  tilt: [DISPLAY_CONTROL_SETTING_TILT, CONTROL_SETTING_TILT],
  zoom: [DISPLAY_CONTROL_SETTING_ZOOM, CONTROL_SETTING_ZOOM],
}

function toRange({ name, meta }: DeviceSettingRecord, isReversed: boolean): ControlRange | undefined {
  if (!meta || meta.visible === false) return undefined
  const [controlMax, controlMin] = [meta.range_max ?? 0, meta.range_min ?? 0]
  // Assumes a step of 1 for cameras that name none, as a step of 0 wouldn't move them.
  const minStep = meta.range_step || 1
  return {
    controlName: name,
    controlMax,
    controlMin,
    defaultStep: Math.max(minStep, Math.round((controlMax - controlMin) / 100)),
    minStep,
    controlDefault: meta.default_int_value ?? (typeof meta.default_value === 'number' ? meta.default_value : undefined),
    isReversed,
  }
}

/** The value of a control after a reset. */
function getHomeValue(range: ControlRange | undefined): number {
  if (!range) return 0
  const { controlDefault, controlMin, controlMax } = range
  if (controlDefault) return controlDefault
  return controlMin <= 0 && controlMax >= 0 ? 0 : Math.round((controlMax + controlMin) / 2)
}

/** How the camera can be moved, read from its settings. */
export interface MovementControls {
  ranges: Partial<Record<Control, ControlRange>>
  /** The settings to write for the camera's home position. */
  home: readonly [settingName: string, value: number | true][]
}

export function readMovementControls(settings: readonly DeviceSettingRecord[], deviceType: string): MovementControls {
  const isDisplay = deviceType === 'Display'
  const rangeOf = (name: string, isReversed = false) => {
    const record = settings.find((setting) => setting.name === name)
    return record && toRange(record, isReversed)
  }
  const find = (control: Control) => {
    const [ofMonitor, ofCamera] = CONTROL_SETTINGS[control]
    const isReversed = control === 'tilt' && isDisplay
    return rangeOf(ofMonitor, isReversed) ?? rangeOf(ofCamera, isReversed)
  }
  return {
    ranges: { pan: find('pan'), tilt: find('tilt'), zoom: find('zoom') },
    home: isDisplay
      ? [[DISPLAY_CONTROL_CAMERA_RESET, true]]
      : Object.values(CONTROL_SETTINGS).map(([, name]) => [name, getHomeValue(rangeOf(name))]),
  }
}

const SHIFT_KEY_CONTROL_MULTIPLIER = 5

export interface Modifiers {
  shiftKey: boolean
  ctrlKey: boolean
}

/** The movement for a button or key: faster with Shift, in the smallest steps with Ctrl. */
export function getMove(range: ControlRange, direction: Direction, { shiftKey, ctrlKey }: Modifiers): Move {
  const step = ctrlKey && !shiftKey ? range.minStep : range.defaultStep
  const signed = range.isReversed ? -direction : direction
  return { settingName: range.controlName, value: step * signed * (shiftKey ? SHIFT_KEY_CONTROL_MULTIPLIER : 1) }
}
