import { indexByName } from '../device-settings/definitions'
import type { SettingDefinition } from '../device-settings/types'

/** The settings of a camera that its controls show, beside pan, tilt and zoom. The settings panel doesn't list them. */
export const controlSettingsDefinitions: readonly SettingDefinition[] = [
  { order: 1, id: 'Favorites', type: 'DROPDOWN' },
  { order: 2, id: 'Camera Tracking Mode', type: 'DROPDOWN' },
  { order: 3, id: 'Tracking Speed', type: 'DROPDOWN' },
  { order: 4, id: 'Frame Size', type: 'DROPDOWN' },
  { order: 5, id: 'Maximum Zoom', type: 'DROPDOWN' },
  { order: 6, id: 'Camera Movement', type: 'DROPDOWN' },
  { order: 7, id: 'Backlight Compensation', type: 'TOGGLE' },
  { order: 8, id: 'Image Mirror/Flip', type: 'TOGGLE' },
  { order: 10, id: 'Warm Color', type: 'DROPDOWN' },
  { order: 11, id: 'Wide Dynamic Range', type: 'TOGGLE', alias: '0xC12' },
  { order: 12, id: 'HDR', type: 'TOGGLE' },
  { order: 13, id: 'Resolution', type: 'DROPDOWN', alias: '0xC25' },
  { order: 14, id: 'Brightness', type: 'SLIDER' },
  { order: 15, id: 'Contrast', type: 'SLIDER' },
  { order: 16, id: 'Hue', type: 'SLIDER' },
  { order: 17, id: 'Saturation', type: 'SLIDER' },
  { order: 18, id: 'Sharpness', type: 'SLIDER' },
  { order: 19, id: 'Gamma', type: 'SLIDER' },
  { order: 20, id: 'White Balance', type: 'SLIDER' },
  { order: 21, id: 'Color', type: 'SLIDER', alias: '0xC06' },
  { order: 22, id: 'Gain', type: 'SLIDER' },
  { order: 23, id: 'Focus', type: 'SLIDER' },
  { order: 24, id: 'Exposure', type: 'SLIDER' },
  { order: 25, id: 'Iris', type: 'SLIDER' },
  { order: 26, id: 'Vexo Perimeter - Enable', type: 'VEXO_PERIMETER' },
  { order: 27, id: 'Presenter Tracking', type: 'PRESENTER_TRACKING' },
  { order: 28, id: 'Display Camera Brightness', type: 'SLIDER' },
  { order: 29, id: 'Display Camera Contrast', type: 'SLIDER' },
  { order: 30, id: 'Display Camera Saturation', type: 'SLIDER' },
  { order: 31, id: 'Display Camera White Balance', type: 'DISPLAY_CAMERA_WHITE_BALANCE', hideTitle: true },
  { order: 32, id: 'Display Camera Backlight Compensation', type: 'TOGGLE' },
  { order: 33, id: 'Display Camera Face AE', type: 'TOGGLE' },
  { order: 34, id: 'Display Camera FOV', type: 'DROPDOWN' },
  { order: 35, id: 'Display Camera Background Blur', type: 'TOGGLE' },
  { order: 36, id: 'Display Camera Auto Framing', type: 'TOGGLE' },
  { order: 37, id: 'Display Camera AI Face AE', type: 'TOGGLE' },
  { order: 38, id: 'Display Camera HDR', type: 'TOGGLE' },
]

export const ALL_CONTROL_SETTINGS: readonly string[] = controlSettingsDefinitions.map(({ id }) => id)

export const controlDefinitions = indexByName(controlSettingsDefinitions)
