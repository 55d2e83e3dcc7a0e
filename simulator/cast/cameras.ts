import { Device } from '../device'
import { productImages } from '../pictures'
import { hidden, take } from '../settings/library'

const releaseNoteUrl = 'https://example.com/vexo/release-notes'
const movement = ['Pan', 'Tilt', 'Zoom', 'Favorites']
const picture = ['Brightness', 'Contrast', 'Saturation', 'Sharpness', 'White Balance']
const identity = ['Hardware Revision String', 'Quick Start URL', 'User Guide URL']

const sides = ['Left', 'Right', 'Top', 'Bottom']

/** Settings for the area that a camera keeps in view. Those in `framingDetails` have no controls of their own. */
export const framing = [...['Enable', 'Width', 'Front', 'Depth', 'Metric'].map((part) => `Vexo Perimeter - ${part}`), 'Presenter Tracking']
export const framingDetails = [
  ...sides.map((side) => `Presenter Tracking Stage Frame ${side}`),
  ...sides.map((side) => `Presenter Tracking Track Zone ${side}`),
  'Presenter Tracking Frame Capture',
  'Single Frame Capture 1080p',
]

export const camera = (): Device =>
  new Device({
    record: { deviceId: 'camera', productName: 'Vexo Ostra 8', deviceType: 'Camera', pid: 'e008', firmwareVersion: '1.3.0552' },
    offer: { version: '1.4.0010', releaseNoteUrl, statuses: ['AvailableFirmwareVersionHigher'] },
    images: productImages.catalogued('camera'),
    settings: [
      ...take([
        ...identity,
        ...movement,
        ...picture,
        'HDR',
        'Backlight Compensation',
        'Image Mirror/Flip',
        'Focus',
        'Exposure',
        'Gain',
        ...framing,
        'Custom Name',
        'Anti-flicker (50Hz / 60Hz) solution',
        'Factory Reset',
        'System Log',
      ]),
      ...hidden(take(framingDetails, { 'Presenter Tracking Stage Frame Left': 240, 'Presenter Tracking Track Zone Left': 520 })),
    ],
  })
