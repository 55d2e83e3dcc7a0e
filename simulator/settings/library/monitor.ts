import { action, choice, compound, range, type Setting, text, toggle } from '../setting'

/** Settings of monitors and their built-in cameras, and the few that docks have. */
export const monitorSettings: Setting[] = [
  range('Display Camera Pan', 0, [-36000, 36000, 3600]),
  range('Display Camera Tilt', 0, [-36000, 36000, 3600]),
  range('Display Camera Zoom', 100, [100, 400, 10]),
  action('Display Camera Reset', { hidden: true }),
  choice('Display Cameras List', [], ''),
  range('Display Camera Brightness', 50, [0, 100]),
  range('Display Camera Contrast', 50, [0, 100]),
  range('Display Camera Saturation', 50, [0, 100]),
  compound('Display Camera White Balance', [
    toggle('Display Camera White Balance Auto', true),
    range('Display Camera White Balance Manual', 4650, [2800, 6500]),
  ]),
  toggle('Display Camera Backlight Compensation', false),
  toggle('Display Camera Face AE', true),
  choice('Display Camera FOV', ['65°', '78°', '90°'], '78°'),
  toggle('Display Camera Background Blur', false),
  toggle('Display Camera Auto Framing', true),
  toggle('Display Camera AI Face AE', false),
  toggle('Display Camera HDR', true),

  toggle('On Screen Display (OSD)', true),
  range('Display Brightness', 65, [0, 100]),
  text('Display Power Consumption', '31 W', { readOnly: true, hidden: true }),
  toggle('Display Auto-Brightness', false),
  range('Display Contrast', 70, [0, 100]),
  toggle('Display Dynamic Contrast', false),
  range('Display Sharpness', 50, [0, 100, 10]),
  choice('Display Black Stretch', ['Off', 'Low', 'Medium', 'High'], 'Off'),
  choice('Display HDR', ['Off', 'On', 'Auto'], 'Auto'),

  choice(
    'Display Traditional',
    ['Standard:sRGB', 'Standard:Native', 'Comfort:Reading', 'Comfort:Low Blue Light', 'Cinema:Movie', 'Custom RGB'],
    'Standard:sRGB',
  ),
  compound('Display Custom RGB', [
    range('Display Color Preset Red', 245, [0, 255]),
    range('Display Color Preset Green', 250, [0, 255]),
    range('Display Color Preset Blue', 255, [0, 255]),
  ]),

  choice('Display Input Source', ['USB-C 1', 'DP 1', 'HDMI 1', 'HDMI 2'], 'USB-C 1'),
  toggle('Display Auto Switch Input Source', true),
  toggle('Display Persistent USB-C Input State', false),
  toggle('Display Hot Plug Detection', true),
  choice('Display Port Mode', ['DisplayPort Auto', 'DisplayPort 1.2', 'DisplayPort 1.4'], 'DisplayPort Auto'),
  choice(
    'Display Resolution and Refresh Rate Cloud',
    ['3840x2160 @ 60 Hz', '3840x2160 @ 30 Hz', '2560x1440 @ 60 Hz', '1920x1080 @ 60 Hz'],
    '3840x2160 @ 60 Hz',
  ),
  choice('Display Response Time', ['Normal', 'Fast', 'Fastest'], 'Normal'),
  choice('Display USB-C Configuration Status', ['High Resolution', 'High Data Speed'], 'High Resolution'),

  choice('Display Power Mode', ['Power Saver Mode', 'Performance Mode'], 'Performance Mode'),
  toggle('Display Auto Sleep', true),
  toggle('Display Scheduler Enable', true),
  // A monitor reports its schedule as disabled until somebody has set it up.
  compound(
    'Display Power Scheduler',
    [
      choice('Display Scheduler Action', ['Sleep', 'Power Off'], 'Sleep'),
      text('Display Scheduler Days', '', { format: 'days' }),
      text('Display Scheduler Start Time', '', { format: 'time' }),
      text('Display Scheduler End Date Time'),
      choice('Display Scheduler Occurrence', ['Custom', 'Today', 'Everyday', 'Weekdays', 'Weekends', 'Tomorrow'], 'Everyday'),
    ],
    { disabled: true },
  ),
  range('Display Backlight Hours', 1264, [0, 100000], { readOnly: true }),

  range('Display Speaker Volume', 40, [0, 100]),
  toggle('Display Speaker Mute', false),
  toggle('Display AI Noise Cancellation', true),
  choice('Display Audio Preset', ['Voice', 'Music', 'Movie', 'Media', 'Custom'], 'Voice'),
  choice('Display Conferencing Mode', ['Microsoft Teams', 'Zoom'], 'Microsoft Teams'),
  action('Display Factory Reset'),

  choice('Manager', ['Local', 'Cloud'], 'Local', { readOnly: true, hidden: true }),
  text('MAC Address', '', { readOnly: true, hidden: true }),
  text('Device Info Main MAC Address', '', { readOnly: true, hidden: true }),
  action('Factory Defaults'),
]
