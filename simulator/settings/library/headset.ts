import { action, choice, compound, list, range, text, toggle, type Setting } from '../setting'

const loudness = ['Off', 'Low', 'Standard']
const reminders = ['on_screen', 'audible', 'on_screen_and_audible']
const minutes = ['Off', '1 minute', ...Array.from({ length: 14 }, (_, i) => `${i + 2} minutes`)]
const languages = [
  'Brazilian Portuguese', 'Cantonese', 'Danish', 'English Indian', 'English UK', 'English US', 'French', 'German', 'Indonesian', 'Italian',
  'Japanese', 'Korean', 'Mandarin', 'Norwegian', 'Polish', 'Russian', 'Spanish', 'Swedish', 'Thai',
]
const buttonActions = [
  'ANC On/Off', 'ANC/Transparency Mode', 'Call Answer end', 'Hold/Resume Call', 'Mute', 'Play/Pause', 'Redial (mobile only)', 'Status Check',
  'Track Forward/Track Back', 'Voice Assistant', 'Volume Control', 'Do Nothing',
]

const battery = (name: string, level: number, options = {}) =>
  compound(name, [range('Level', level, [0, 100]), range('Num Levels', 100, [0, 100]), toggle('Charging', false), text('State', 'Medium')], { readOnly: true, hidden: true, ...options })

/** Settings of everything that is worn, spoken to or listened to. */
export const headsetSettings: Setting[] = [
  battery('Singular Battery Info', 80),
  battery('Battery Info', 80),
  battery('Left Earbud Battery Info', 80),
  battery('Right Earbud Battery Info', 75),
  toggle('Microphone Mute State', false, { readOnly: true, hidden: true }),
  choice('Voice Silent Detected', ['None', 'Voice Detection'], 'None', { readOnly: true, hidden: true }),
  choice('Ear Cushion Type', ['On-Ear', 'Over-Ear'], 'On-Ear', { readOnly: true, hidden: true }),
  toggle('Pairing Mode On/Off', false),

  // General
  toggle('Obrenta Enable', true),
  choice('Obrenta Distance', ['near', 'far'], 'near'),
  toggle('LED Base Enable', true),
  choice('SoftPhone Icon', ['teams', 'zoom'], 'teams'),
  toggle('Answer/Ignore', true),
  toggle('Answering Call', true),
  toggle('Active Audio Tone', true),
  toggle('Enable Audio Sensing', true),
  toggle('Caller ID', true),
  choice('Mute Off Alert', ['false', 'true'], 'true'),
  compound('Mute Reminder Compound', [
    choice('trigger', ['off', 'voice_activated', 'time_based'], 'time_based'),
    choice('operation_when_timed', reminders, 'on_screen_and_audible'),
    choice('operation_when_voice_activated', reminders, 'on_screen'),
    choice('interval', minutes, '5 minutes'),
  ]),
  toggle('Online Indicator', true),
  toggle('Auto-Answer (No Sensor)', false),
  choice('Default Line Type', ['Computer', 'Desk phone', 'Mobile'], 'Computer'),
  choice('Second Incoming Call', ['Ignore', 'Ring Once', 'Ring Continuous'], 'Ring Once'),
  choice('Tone Control', ['Bass', 'Flat', 'Treble'], 'Flat'),
  toggle('Mute Alerts', true),
  choice('Mute On/Off Alerts', ['Voice', 'Single Tone', 'Double Tone'], 'Voice'),
  toggle('Notification Tones', true),
  toggle('Incoming Call', true),
  choice('Connection Indication', ['Tone', 'Voice'], 'Voice'),
  choice('Daisy Chain Audio Type', ['Party', 'Stereo'], 'Stereo'),
  toggle('Battery Status On/Off', true),
  toggle('Bluetooth Permissions', true),
  toggle('Pc Audio Persistence Mode', false),
  toggle('Hold Reminder', true),
  text('Custom Name'),
  toggle('Do Not Disturb', false),
  choice('Microphone Wearing Location', ['Left', 'Right'], 'Left'),

  // Language, voice prompts and tones
  choice('Language Selection', languages, 'English US'),
  toggle('Manage All', true),
  toggle('Calls', true),
  toggle('Connection', true),

  // Ringtones and volume
  choice('Sidetone', ['Low', 'Medium', 'High'], 'Medium'),
  choice('Volume Level Tones', ['Minimum & Maximum Only', 'At Every Level'], 'Minimum & Maximum Only'),
  toggle('Ringtone', true),
  choice('Base Ringer Volume', ['Off', 'Low', 'Medium', 'High'], 'Medium'),
  choice('Desk Phone', ['Sound 1', 'Sound 2', 'Sound 3', 'Off'], 'Sound 1'),
  choice('Desk Phone Volume', loudness, 'Standard'),
  choice('Mobile Interface Ringtone', ['Ring Tone 0', 'Ring Tone 1', 'Ring Tone 2', 'Ring Tone Off'], 'Ring Tone 1'),
  choice('Ring Tone Volume Mobile', loudness, 'Standard'),
  choice('VoIP Interface Ringtone', ['Sound 1', 'Sound 2', 'Sound 3', 'Ring Tone Off'], 'Sound 2'),
  choice('Computer Volume', loudness, 'Standard'),
  toggle('Charge Confirmation', true),
  toggle('Vibrate on Ring', true),
  toggle('Independent Volume Control', false),
  choice('ANC Timeout', ['2 Hours', '4 Hours', 'Off'], '4 Hours'),
  choice('Mute Tone Volume', loudness, 'Low'),
  choice('System Tone Volume', loudness, 'Standard'),
  choice('Volume Control Orientation', ['No Change', 'Left Ear', 'Right Ear', 'Boom on Left Side', 'Boom on Right Side'], 'No Change'),
  choice('Volume Min/Max Alerts', ['Tone', 'Voice'], 'Tone'),

  // Sensors and presence
  toggle('Wearing Sensor', true),
  choice('Active Call Audio', ['Do Nothing', 'Transfer Audio to Mobile Phone', 'Mute Microphone'], 'Mute Microphone'),
  toggle('Auto-Answer', true),
  toggle('Auto-Pause Music', true),
  toggle('Auto-Lock Call Button Mode', false),
  toggle('Smart Audio Transfer', true),
  toggle('Auto Mute', false),
  choice('Quick Disconnect', ['Do nothing', 'Place Active Call on Hold', 'Lock Computer Screen', 'Lock Computer Screen & Place Active Call on Hold'], 'Do nothing'),
  toggle('Dialtone On/Off', false),

  // Wireless
  choice('DECT Density', ['Music', 'Hybrid', 'Conversation', 'Narrowband'], 'Hybrid'),
  toggle('Extended Range Mode (PC)', false),
  toggle('HD Voice', true),
  toggle('Auto Connect To Mobile', true),
  choice('Auto Connect To Mobile Phone 2', ['Never', 'When Undocked', 'Always'], 'Always'),
  toggle('Bluetooth Enabled', true),
  toggle('Bluetooth', true),
  choice('Audio Bandwidth PSTN', ['narrowband', 'wideband'], 'narrowband'),
  choice('Audio Bandwidth VoIP', ['narrowband', 'wideband'], 'wideband'),
  toggle('Mobile Voice Commands', true),
  toggle('OTA Subscription', true),
  choice('Power Level', ['Low', 'Medium', 'High'], 'High'),
  toggle('A2DP Mode On/Off', true),
  toggle('Clear Trusted Device List', false),
  toggle('Bluetooth Secure Connection', false),
  toggle('Exclusive Connection', false),
  choice('Keep Link Up', ['Active Only During Call', 'Always Active'], 'Active Only During Call'),
  toggle('Auto Reconnect Daisy Chain', true),
  toggle('Auto Disconnect Bluetooth', false),

  // Advanced, noise cancelling, sound
  toggle('Anti Startle', true),
  toggle('Anti-Startle', true),
  choice('Anti Startle 2', ['Off', 'Standard', 'Enhanced'], 'Standard'),
  choice('Noise Exposure', ['No Limiting', 'Limit at 85 dBA', 'Limit at 80 dBA'], 'Limit at 85 dBA'),
  choice('Hours on Phone Per Day', ['2 hrs.', '4 hrs.', '6 hrs.', '8 hrs.'], '4 hrs.'),
  choice('Select Headset Type', ['Monaural', 'Binaural'], 'Binaural'),
  choice('Multiband Expander', ['No', 'Moderate', 'AI Moderate', 'Aggressive'], 'AI Moderate'),
  choice('ANC Mode', ['Adaptive', 'Standard', 'Off'], 'Adaptive'),
  toggle('ANC Mode Bool', true),
  choice('ANC Mode Advanced', ['Off', 'Adaptive', 'Standard'], 'Adaptive'),
  choice('Transparency Mode', ['Speech', 'Environment', 'Off'], 'Off'),
  toggle('Transparency Mode Bool', false),
  { ...choice('Transparency Mode Advanced', ['Off', 'Speech', 'Environment'], 'Speech'), value: 'Off', disabled: true },
  toggle('Bisto', true),
  choice('Equalizer', ['Bass', 'Flat', 'Bright'], 'Flat'),
  compound('Spatial Audio', [toggle('Enable', false), toggle('Recenter Enable', true), choice('Scene Id', ['Studio', 'Stage'], 'Studio')]),

  // Buttons and swipes
  choice('0xC8E', ['holdResume', 'playPause', 'statusLight', 'orvel', 'vanity', 'answerEnd'], 'playPause'),
  choice('Custom Button', buttonActions, 'Play/Pause'),
  choice('Custom Button Provider', ['Microsoft Teams', 'Other Providers'], 'Microsoft Teams'),
  choice('Custom Button Behavior', ['Play/Pause', 'Hold/Resume Call', 'ANC/Transparency Mode', 'Status Check', 'Voice Assistant', 'Do Nothing'], 'Play/Pause'),
  toggle('Custom Button Microsoft Teams Running State', true, { readOnly: true }),
  choice('Custom Swipe Sensor Idle', ['Volume', 'ANC/Transparency Mode', 'Status Check', 'Do Nothing'], 'Status Check'),
  choice('Custom Swipe Sensor In Call', ['Volume', 'ANC On/Off', 'Hold/Resume Call', 'Mute', 'Do Nothing'], 'Volume'),
  choice('Custom Swipe Sensor Streaming Media', ['Volume', 'ANC/Transparency Mode', 'Track Forward/Track Backward', 'Do Nothing'], 'Track Forward/Track Backward'),

  // Lights
  range('0xC82', 60, [0, 100]),
  toggle('0xC84', true),
  toggle('0xC85', true),
  toggle('0xC86', true),
  toggle('0xC87', false),
  toggle('0xC89', true),

  // Actions
  action('Delete All Paired Devices'),
  action('Restore Defaults'),
  action('Factory Reset'),
  action('Restart Device'),
  text('Obrenta Clear', '', { writeOnly: true }),

  // Every device
  text('Product Images', '', { readOnly: true, hidden: true }),
  text('Hardware Revision String', 'Rev C', { readOnly: true, hidden: true }),
  text('Quick Start URL', 'https://example.com/vexo/quick-start', { readOnly: true, hidden: true }),
  text('User Guide URL', 'https://example.com/vexo/user-guide', { readOnly: true, hidden: true }),
  text('System Log', '', { writeOnly: true, hidden: true }),
  text('Core Dump Log', '', { writeOnly: true, hidden: true }),
  list('Paired Devices', [], { hidden: true }),
]
