// The device service names each setting, and the members of compound settings, with a text. These are the names that
// the application treats specially, with the fixed values that they take.

// Camera controls
export const CONTROL_SETTING_PAN = 'Pan'
export const CONTROL_SETTING_TILT = 'Tilt'
export const CONTROL_SETTING_ZOOM = 'Zoom'
export const DISPLAY_CONTROL_SETTING_PAN = 'Display Camera Pan'
export const DISPLAY_CONTROL_SETTING_TILT = 'Display Camera Tilt'
export const DISPLAY_CONTROL_SETTING_ZOOM = 'Display Camera Zoom'
export const CONTROL_SETTING_CAMERA_LIST = 'Display Cameras List'
export const DISPLAY_CONTROL_CAMERA_RESET = 'Display Camera Reset'
export const ALL_CONTROLS = [
  CONTROL_SETTING_PAN,
  CONTROL_SETTING_TILT,
  CONTROL_SETTING_ZOOM,
  DISPLAY_CONTROL_SETTING_PAN,
  DISPLAY_CONTROL_SETTING_TILT,
  DISPLAY_CONTROL_SETTING_ZOOM,
]
export const CONTROL_SETTING_SNAPSHOT_PNG_MIME_TYPE = 'image/png'
export const CONTROL_SETTING_SNAPSHOT_FILETYPES = { name: 'PNG', extensions: ['png'] }

// Device identity and pairing
export const DEVICE_SETTING_CUSTOM_DEVICE_NAME = 'Custom Name'
export const DEVICE_SETTING_PAIRING_MODE = 'Pairing Mode On/Off'
export const DEVICE_SETTING_DO_NOT_DISTURB = 'Do Not Disturb'
export const DEVICE_SETTING_MANAGER = 'Manager'
export const DEVICE_SETTING_BLUETOOTH_ENABLE = 'Bluetooth Enable'
export const DEVICE_SETTING_BLUETOOTH_PAIR_ACTION = 'Bluetooth Pair Action'
export const DEVICE_SETTING_BLUETOOTH_LE_PAIR_ACTION = 'Bluetooth LE Pair Action'

// Device information
export const DEVICE_SETTING_DEVICE_INFO = 'Device Info'
export const DEVICE_SETTING_DEVICE_INFO_MAC_ADDRESS = 'Device Info Main MAC Address'
export const DEVICE_SETTING_DOCK_MAC_ADDRESS = 'MAC Address'
export const DEVICE_SETTING_DEVICE_INFO_IP_ADDRESS = 'Device Info Main IP Address'
export const DEVICE_SETTING_DEVICE_INFO_WIFI_IP_ADDRESS = 'Device Info WiFi IP Address'
export const DEVICE_SETTING_DEVICE_INFO_MICPOD = 'Device Info Micpod'
export const DEVICE_SETTING_DEVICE_INFO_PERIPHERALS = 'Device Info Peripherals All Devices'
export const DEVICE_SETTING_DEVICE_INFO_HARDWARE_REVISION = 'Hardware Revision String'
export const DEVICE_SETTING_DEVICE_INFO_PROVISION_STATUS = 'Device Info Provision Status'
export const DEVICE_SETTING_DEVICE_INFO_PROVISION_SERVER_URL = 'Device Info Provision Server Info Server Url'

// Battery
export const DEVICE_SETTING_SINGULAR_BATTERY_INFO = 'Singular Battery Info'
export const DEVICE_SETTING_BATTERY_INFO = 'Battery Info'
export const DEVICE_SETTING_BATTERY_RIGHT_EARBUD = 'Right Earbud Battery Info'
export const DEVICE_SETTING_BATTERY_LEFT_EARBUD = 'Left Earbud Battery Info'
export const DEVICE_SETTING_BATTERY_LEVEL = 'Level'
export const DEVICE_SETTING_BATTERY_NUM_LEVELS = 'Num Levels'
export const DEVICE_SETTING_BATTERY_CHARGING = 'Charging'
export const DEVICE_SETTING_BATTERY_CHARGE_STATE = 'State'
export const BATTERY_CHARGE_STATES = { FLAT: 'Flat', CRITICAL: 'Critical', LOW: 'Low', FULL: 'Full', COMPLETE: 'Complete' } as const

// Monitor and audio
export const DEVICE_SETTING_DISPLAY_COLOR_PRESET_CUSTOM = 'Display Custom RGB'
export const DEVICE_SETTING_DISPLAY_COLOR_PRESET_RED = 'Display Color Preset Red'
export const DEVICE_SETTING_DISPLAY_COLOR_PRESET_GREEN = 'Display Color Preset Green'
export const DEVICE_SETTING_DISPLAY_COLOR_PRESET_BLUE = 'Display Color Preset Blue'
export const DEVICE_SETTING_DISPLAY_RESOLUTION_REFRESH_RATE = 'Display Resolution and Refresh Rate'
export const DEVICE_SETTING_DISPLAY_RESOLUTION = 'Display Resolution'
export const DEVICE_SETTING_DISPLAY_REFRESH_RATE = 'Display Refresh Rate'
export const DEVICE_SETTING_DISPLAY_SCHEDULER_OCCURRENCE = 'Display Scheduler Occurrence'
export const DEVICE_SETTING_DISPLAY_SCHEDULER_ACTION = 'Display Scheduler Action'
export const DEVICE_SETTING_DISPLAY_SCHEDULER_START_TIME = 'Display Scheduler Start Time'
export const DEVICE_SETTING_DISPLAY_SCHEDULER_END_DATE_TIME = 'Display Scheduler End Date Time'
export const DEVICE_SETTING_DISPLAY_SCHEDULER_DAYS = 'Display Scheduler Days'
export const DEVICE_SETTING_DISPLAY_SCHEDULER = 'Display Power Scheduler'
export const DEVICE_SETTING_DISPLAY_SCHEDULER_ENABLE = 'Display Scheduler Enable'
export const DEVICE_SETTING_SPATIAL_AUDIO = 'Spatial Audio'
export const DEVICE_SETTING_SPATIAL_AUDIO_ENABLE = 'Enable'
export const DEVICE_SETTING_SPATIAL_AUDIO_RECENTER_ENABLE = 'Recenter Enable'
export const DEVICE_SETTING_SPATIAL_AUDIO_SCENE_ID = 'Scene Id'
export const DEVICE_SETTING_DISPLAY_CAMERA_WHITE_BALANCE = 'Display Camera White Balance'
export const DEVICE_SETTING_DISPLAY_CAMERA_WHITE_BALANCE_AUTO = 'Display Camera White Balance Auto'
export const DEVICE_SETTING_DISPLAY_CAMERA_WHITE_BALANCE_MANUAL = 'Display Camera White Balance Manual'
export const DISPLAY_CAMERA_WHITE_BALANCE_MIN = 2800
export const DISPLAY_CAMERA_WHITE_BALANCE_MAX = 6500
export const DISPLAY_CAMERA_WHITE_BALANCE_DEFAULT = 4650
export const DEVICE_SETTING_DISPLAY_POWER_CONSUMPTION = 'Display Power Consumption'

// Voice detection and mute reminder
export const DEVICE_SETTING_VOICE_SILENT_DETECTED = 'Voice Silent Detected'
export const DEVICE_SETTING_MICROPHONE_MUTE_STATE = 'Microphone Mute State'
export const DEVICE_SETTING_MUTE_REMINDER_COMPOUND = 'Mute Reminder Compound'
export const DEVICE_SETTING_MUTE_REMINDER_COMPOUND_TRIGGER = 'trigger'
export const DEVICE_SETTING_MUTE_REMINDER_COMPOUND_OPERATION_WHEN_TIMED = 'operation_when_timed'
export const DEVICE_SETTING_MUTE_REMINDER_COMPOUND_OPERATION_WHEN_VOICE_ACTIVATED = 'operation_when_voice_activated'
export const DEVICE_SETTING_MUTE_REMINDER_COMPOUND_INTERVAL = 'interval'
export const MUTE_REMINDER_TRIGGER_TIME_BASED = 'time_based'
export const MUTE_REMINDER_TRIGGER_VOICE_ACTIVATED = 'voice_activated'
export const MUTE_REMINDER_OPERATION_ON_SCREEN = 'on_screen'
export const MUTE_REMINDER_OPERATION_ON_SCREEN_AND_AUDIBLE = 'on_screen_and_audible'

// The custom button of headsets
export const DEVICE_SETTING_CUSTOM_BUTTON_PROVIDER = 'Custom Button Provider'
export const DEVICE_SETTING_CUSTOM_BUTTON_BEHAVIOR = 'Custom Button Behavior'

// The days on which a monitor's schedule applies
export const DISPLAY_OCCURRENCE = {
  CUSTOM: 'Custom',
  TODAY: 'Today',
  EVERYDAY: 'Everyday',
  WEEKDAYS: 'Weekdays',
  WEEKENDS: 'Weekends',
  TOMORROW: 'Tomorrow',
} as const

// Device actions and first-time configuration
export const DEVICE_SETTING_SYSTEM_LOG = 'System Log'
export const DEVICE_SETTING_CORE_DUMP_LOG = 'Core Dump Log'
export const DEVICE_SETTING_RESTART_DEVICE = 'Restart Device'
export const DEVICE_SETTING_RESET_DEVICE = 'Factory Reset'
export const DEVICE_SETTING_DISPLAY_RESET_DEVICE = 'Display Factory Reset'
export const DEVICE_SETTING_RESTORE_DEFAULTS = 'Restore Defaults'
export const DEVICE_SETTING_RESET_QUICK_CONNECT = 'Obrenta Clear'
export const DEVICE_SETTING_SHOW_FTC = 'If Need OOB Result'
export const DEVICE_SETTING_SHOW_DOCKS_FTC = 'OOB'

// Administration and general
export const DEVICE_SETTING_LOGIN_PASSWORD = 'Login Password'
export const DEVICE_SETTING_GENERAL_DEVICE_NAME = 'General Device Name'
/** The most characters that a device's name may have. */
export const DEVICE_NAME_LENGTH = 30
export const DEVICE_SETTING_GENERAL_COUNTRY_REGION = 'General Country Region'
export const DEVICE_SETTING_CONFIG_FILE = 'Config File'
export const DEVICE_SETTING_CHANGE_PASSWORD = 'Change password'
export const PASSWORD_OLD_PASSWORD = 'Old password'
export const PASSWORD_NEW_PASSWORD = 'New password'
export const PASSWORD_WEAK_PASSWORD = 'weakPassword'
export const DEVICE_SETTING_GENERAL = 'General'
export const DEVICE_SETTING_GENERAL_NTP_MODE = 'General NTP Mode'
export const DEVICE_SETTING_GENERAL_NTP_SERVER = 'General NTP Server'
export const DEVICE_SETTING_GENERAL_DISABLE_USB_A_PORTS = 'General Disable USB A Ports'
export const NTP_MODE_MANUAL = 'manual'

// Provisioning
export const DEVICE_SETTING_PROVISION_SERVER = 'Provision Server'
export const DEVICE_SETTING_PROVISION_SERVER_MODE = 'Provision Server Mode'
export const DEVICE_SETTING_PROVISION_SERVER_TYPE = 'Provision Server Type'
export const DEVICE_SETTING_PROVISION_SERVER_URL = 'Provision Server URL'
export const DEVICE_SETTING_PROVISION_SERVER_USERNAME = 'Provision Server Username'
export const DEVICE_SETTING_PROVISION_SERVER_PASSWORD = 'Provision Server Password'
export const PROVISIONING_MODE_MANUAL = 'Manual'
export const PROVISIONING_MODE_OFF = 'Disable'

// Remote logging
export const DEVICE_SETTING_ID_REMOTE_LOGGING = 'Remote Logging'
export const DEVICE_SETTING_ID_REMOTE_LOGGING_ENABLE = 'Remote Logging Enable'
export const DEVICE_SETTING_ID_REMOTE_LOGGING_PROTOCOL = 'Remote Logging Protocol'
export const DEVICE_SETTING_ID_REMOTE_LOGGING_ADDRESS = 'Remote Logging Address'
export const DEVICE_SETTING_ID_REMOTE_LOGGING_PORT = 'Remote Logging Port'
export const DEVICE_SETTING_ID_REMOTE_LOGGING_STATUS = 'Remote Logging Status'

// Perimeter
export const DEVICE_SETTING_ID_VEXO_PERIMETER_WIDTH = 'Vexo Perimeter - Width'
export const DEVICE_SETTING_ID_VEXO_PERIMETER_FRONT = 'Vexo Perimeter - Front'
export const DEVICE_SETTING_ID_VEXO_PERIMETER_DEPTH = 'Vexo Perimeter - Depth'
export const DEVICE_SETTING_ID_VEXO_PERIMETER_METRIC = 'Vexo Perimeter - Metric'
export const VEXO_PERIMETER_MAX_WIDTH = 24
export const VEXO_PERIMETER_MAX_DEPTH = 24

// Presenter tracking
export const DEVICE_SETTING_PRESENTER_TRACKING = 'Presenter Tracking'
export const DEVICE_SETTING_PRESENTER_TRACKING_ZONE_TOP = 'Presenter Tracking Track Zone Top'
export const DEVICE_SETTING_PRESENTER_TRACKING_ZONE_LEFT = 'Presenter Tracking Track Zone Left'
export const DEVICE_SETTING_PRESENTER_TRACKING_ZONE_BOTTOM = 'Presenter Tracking Track Zone Bottom'
export const DEVICE_SETTING_PRESENTER_TRACKING_ZONE_RIGHT = 'Presenter Tracking Track Zone Right'
export const DEVICE_SETTING_PRESENTER_TRACKING_STAGEFRAME_TOP = 'Presenter Tracking Stage Frame Top'
export const DEVICE_SETTING_PRESENTER_TRACKING_STAGEFRAME_LEFT = 'Presenter Tracking Stage Frame Left'
export const DEVICE_SETTING_PRESENTER_TRACKING_STAGEFRAME_BOTTOM = 'Presenter Tracking Stage Frame Bottom'
export const DEVICE_SETTING_PRESENTER_TRACKING_STAGEFRAME_RIGHT = 'Presenter Tracking Stage Frame Right'
export const DEVICE_SETTING_PRESENTER_TRACKING_FRAME_CAPTURE = 'Presenter Tracking Frame Capture'
export const DEVICE_SETTING_PRESENTER_TRACKING_SINGLE_FRAME = 'Single Frame Capture 1080p'

// Certificates and files
export const DEVICE_SETTING_CA_VALIDATION = 'Server CA Validation Enable'
export const DEVICE_SETTING_CREATE_CSR = 'CreateCSR'
export const DEVICE_SETTING_INSTALL_CERT = 'Install Cert'
export const DEVICE_SETTING_DELETE_CERT = 'Cert Delete Name'
export const DEVICE_SETTING_DELETE_CA_NAME = 'CA Delete Name'
export const DEVICE_SETTING_DELETE_CA_TYPE = 'CA Delete CA Type'
export const DEVICE_SETTING_CERT_INFO = 'Cert Info'
export const DEVICE_SETTING_CERT_INFO_INFO = 'Cert Info Info'
export const DEVICE_SETTING_CERTIFICATE_WIFI_CA_CERT = 'WiFi CA Cert'
export const DEVICE_SETTING_CERTIFICATE_WIFI_CLIENT_CERT = 'WiFi Client Cert'
export const DEVICE_SETTING_CERTIFICATE_PROVISION_CA = 'Provision Server CA'
export const DEVICE_SETTING_CERTIFICATE_PROVISION_CLIENT_CERT = 'Provision Client Cert'
export const DEVICE_SETTING_CERTIFICATE_PROVISION_CLIENT_CSR_CERT = 'Certificate'
export const DEVICE_SETTING_CERTIFICATE_CA_CERT = 'CA Cert'
export const DEVICE_SETTING_CERTIFICATE_PROVISION_PEM = 'Provision Pem'
export const DEVICE_SETTING_CERTIFICATE_TYPE_PARAM = 'CertificateType'
export const DEVICE_SETTING_CERTIFICATE_PASSWORD_PARAM = 'CertificatePassword'
export const DEVICE_SETTING_CERTIFICATE_BYTES_PARAM = 'CertificateBytes'
export const DEVICE_SETTING_ALL_CERT_INSTALL_URLS = [
  DEVICE_SETTING_CERTIFICATE_WIFI_CA_CERT,
  DEVICE_SETTING_CERTIFICATE_WIFI_CLIENT_CERT,
  DEVICE_SETTING_CERTIFICATE_PROVISION_CA,
  DEVICE_SETTING_CERTIFICATE_PROVISION_CLIENT_CERT,
  DEVICE_SETTING_CERTIFICATE_PROVISION_CLIENT_CSR_CERT,
  DEVICE_SETTING_CERTIFICATE_CA_CERT,
  DEVICE_SETTING_CERTIFICATE_PROVISION_PEM,
]
export const DEVICE_SETTING_CSR_FILE = 'CSR File Provision'
export const DEVICE_SETTING_CSR_INFO = 'CSR Info Provision'
export const DEVICE_SETTING_CSR_FILE_TYPES = { name: 'CSR Files', extensions: ['csr', 'req'] }
export const DEVICE_SETTING_TEXT_CERT_FILE_TYPES = { name: 'Certificates', extensions: ['pem', 'cer', 'der', 'crt', 'b64'] }
export const DEVICE_SETTING_ENC_CERT_FILE_TYPES = { name: 'Certificates', extensions: ['pem', 'cer', 'der', 'crt', 'b64', 'pfx', 'p12'] }
export const DEVICE_SETTING_CONFIGURATION_FILE_TYPES = { name: 'XML Files', extensions: ['xml'] }

// Wi-Fi
export const DEVICE_SETTING_WIFI_STATUS = 'WiFi Status'
export const DEVICE_SETTING_WIFI_STATUS_ENABLE = 'WiFi Status Enable'
export const DEVICE_SETTING_WIFI_STATUS_CONNECT_STATUS = 'WiFi Connect Status'
export const DEVICE_SETTING_WIFI_STATUS_SSID = 'WiFi Status Connection Info SSID'
export const DEVICE_SETTING_WIFI_STATUS_SIGNAL = 'WiFi Status Connection Info Signal Strength'
export const DEVICE_SETTING_WIFI_STATUS_AUTO_CONNECT = 'WiFi Status Auto Connect'
export const DEVICE_SETTING_WIFI_STATUS_MAIN_IP_ADDR = 'WiFi Status Main IP Addr'
export const DEVICE_SETTING_WIFI_STATUS_MAIN_IP_ADDRESS = 'WiFi Status Main IP Address'
export const DEVICE_SETTING_WIFI_AVAILABLE_SSID = 'WiFi Available SSID Info'
export const DEVICE_SETTING_WIFI_SAVED_SSID = 'WiFi Saved SSID Info'
export const DEVICE_SETTING_WIFI = 'WiFi'
export const DEVICE_SETTING_WIFI_CONNECT_PARAM_CA_CERT = 'WiFi Connect Param CA Cert'
export const DEVICE_SETTING_WIFI_CONNECT_PARAM_CLIENT_CERT = 'WiFi Connect Param Client Cert'
export const DEVICE_SETTING_WIFI_CONNECT_PARAM_SSID = 'WiFi Connect Param SSID'
export const DEVICE_SETTING_WIFI_ACTION = 'WiFi Action'
export const DEVICE_SETTING_WIFI_ACTION_ENABLE = 'enable'
export const DEVICE_SETTING_WIFI_ACTION_DISABLE = 'disable'
export const DEVICE_SETTING_WIFI_ACTION_SCAN = 'scan'
export const DEVICE_SETTING_WIFI_ACTION_CONNECT = 'connect'
export const DEVICE_SETTING_WIFI_ACTION_DELETE = 'delete'
export const DEVICE_SETTING_WIFI_CONNECT_STATUS_CONNECTED = 'connected'
export const DEVICE_SETTING_WIFI_SECURITY_MODE_WEP = 'WEP'
export const DEVICE_SETTING_WIFI_SECURITY_MODE_PSK = 'PSK'
export const DEVICE_SETTING_WIFI_SECURITY_MODE_EAP = 'EAP'
export const DEVICE_SETTING_WIFI_EAP_METHOD_NONE = 'NONE'
export const DEVICE_SETTING_WIFI_EAP_METHOD_PWD = 'PWD'
export const DEVICE_SETTING_WIFI_EAP_METHOD_PEAP = 'PEAP'
export const DEVICE_SETTING_WIFI_EAP_METHOD_TLS = 'TLS'
export const DEVICE_SETTING_WIFI_EAP_METHOD_TTLS = 'TTLS'

// LAN
export const DEVICE_SETTING_LAN_STATUS = 'LAN Status'
// The device service's name for this setting ends with a blank.
export const DEVICE_SETTING_LAN_CONNECTION_INFO = 'LAN Connection Info '
export const DEVICE_SETTING_LAN_CONNECTION_INFO_8021X_ENABLED = 'LAN Connection Info 8021x enabled'
export const DEVICE_SETTING_LAN_CONNECTION_INFO_DHCP_ENABLED = 'LAN Connection Info DHCP enabled'
export const DEVICE_SETTING_LAN_CONNECTION_INFO_LLDP_ENABLED = 'LAN Connection Info LLDP enabled'
export const DEVICE_SETTING_LAN_CONNECTION_INFO_WEB_PROXY_ENABLED = 'LAN Connection Info Web proxy enabled'
export const DEVICE_SETTING_LAN_STATUS_IP_ADDRESS = 'LAN Status IP Address'
export const DEVICE_SETTING_LAN_CONNECT_STATUS = 'LAN Connect Status'
export const DEVICE_SETTING_LAN_CONNECT_STATUS_CONNECTED = 'connected'
export const DEVICE_SETTING_LAN_CONNECT_STATUS_LINK_READY = 'link_ready'
export const DEVICE_SETTING_LAN = 'LAN'
export const DEVICE_SETTING_LAN_ACTION = 'LAN Action'
export const DEVICE_SETTING_LAN_ACTION_CONNECT = 'connect'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_DNS1 = 'DNS1'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_DNS2 = 'DNS2'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_DNS3 = 'DNS3'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_DNS4 = 'DNS4'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_LLDP = 'LLDP'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_GATEWAY = 'Gateway'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_IP_ADDRESS = 'IP Address'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_SUBNET_MASK = 'Subnet mask'
export const DEVICE_SETTING_LAN_CONNECT_PARAM_DHCP = 'LAN DHCP'
export const DEVICE_SETTING_LAN_CONNECT_PARAMS = [
  DEVICE_SETTING_LAN_CONNECT_PARAM_DNS1,
  DEVICE_SETTING_LAN_CONNECT_PARAM_DNS2,
  DEVICE_SETTING_LAN_CONNECT_PARAM_DNS3,
  DEVICE_SETTING_LAN_CONNECT_PARAM_DNS4,
  DEVICE_SETTING_LAN_CONNECT_PARAM_LLDP,
  DEVICE_SETTING_LAN_CONNECT_PARAM_GATEWAY,
  DEVICE_SETTING_LAN_CONNECT_PARAM_IP_ADDRESS,
  DEVICE_SETTING_LAN_CONNECT_PARAM_SUBNET_MASK,
  DEVICE_SETTING_LAN_CONNECT_PARAM_DHCP,
]

// LAN web proxy
export const DEVICE_SETTING_LAN_WEB_PROXY = 'LAN Web Proxy'
export const DEVICE_SETTING_LAN_WEB_PROXY_PAC_STATUS = 'LAN Web Proxy PAC Status'
export const DEVICE_SETTING_LAN_WEB_PROXY_ACTION = 'LAN Web Proxy Action'
export const DEVICE_SETTING_LAN_WEB_PROXY_BLOCK_BASIC = 'LAN Web Proxy Block Basic'
export const DEVICE_SETTING_LAN_WEB_PROXY_CONFIG = 'LAN Web Proxy Config'
export const DEVICE_SETTING_LAN_WEB_PROXY_PAC_URL = 'LAN Web Proxy PAC URL'
export const DEVICE_SETTING_LAN_WEB_PROXY_PASSWORD = 'LAN Web Proxy Password'
export const DEVICE_SETTING_LAN_WEB_PROXY_ADDRESS = 'LAN Web Proxy Address'
export const DEVICE_SETTING_LAN_WEB_PROXY_PORT = 'LAN Web Proxy Port'
export const DEVICE_SETTING_LAN_WEB_PROXY_USERNAME = 'LAN Web Proxy Username'
export const DEVICE_SETTING_LAN_WEB_PROXY_PARAMS = [
  DEVICE_SETTING_LAN_WEB_PROXY_ACTION,
  DEVICE_SETTING_LAN_WEB_PROXY_BLOCK_BASIC,
  DEVICE_SETTING_LAN_WEB_PROXY_CONFIG,
  DEVICE_SETTING_LAN_WEB_PROXY_PAC_URL,
  DEVICE_SETTING_LAN_WEB_PROXY_PASSWORD,
  DEVICE_SETTING_LAN_WEB_PROXY_ADDRESS,
  DEVICE_SETTING_LAN_WEB_PROXY_PORT,
  DEVICE_SETTING_LAN_WEB_PROXY_USERNAME,
]
export const DEVICE_SETTING_LAN_WEB_PROXY_CONFIG_NONE = 'none'
export const DEVICE_SETTING_LAN_WEB_PROXY_CONFIG_AUTO = 'auto'
export const DEVICE_SETTING_LAN_WEB_PROXY_CONFIG_WPAD = 'wpad'
export const DEVICE_SETTING_LAN_WEB_PROXY_ACTION_ENABLE = 'enable'
export const DEVICE_SETTING_LAN_WEB_PROXY_ACTION_DISABLE = 'disable'

// LAN 802.1X
export const DEVICE_SETTING_LAN_8021X = 'LAN 8021x'
export const DEVICE_SETTING_LAN_8021X_ACTION = 'LAN 8021x Action'
export const DEVICE_SETTING_LAN_8021X_ACTION_CONNECT = 'connect'
export const DEVICE_SETTING_LAN_8021X_ACTION_DELETE = 'delete'
export const DEVICE_SETTING_LAN_8021X_CLIENT_CERT = 'LAN 8021x Connect Param Client Cert'
export const DEVICE_SETTING_LAN_8021X_CA_CERT = 'LAN 8021x Connect Param CA Cert'
export const DEVICE_SETTING_LAN_8021X_EAP_METHOD = 'LAN 8021x Connect Param EAP Method'
export const DEVICE_SETTING_LAN_8021X_PHASE_2 = 'LAN 8021x Connect Param Phase2'
export const DEVICE_SETTING_LAN_8021X_IDENTITY = 'LAN 8021x Connect Param Identity'
export const DEVICE_SETTING_LAN_8021X_PASSWORD = 'LAN 8021x Connect Param Password'
export const DEVICE_SETTING_LAN_8021X_PARAMS = [
  DEVICE_SETTING_LAN_8021X_CLIENT_CERT,
  DEVICE_SETTING_LAN_8021X_CA_CERT,
  DEVICE_SETTING_LAN_8021X_EAP_METHOD,
  DEVICE_SETTING_LAN_8021X_PHASE_2,
  DEVICE_SETTING_LAN_8021X_IDENTITY,
  DEVICE_SETTING_LAN_8021X_PASSWORD,
]
export const DEVICE_SETTING_LAN_EAP_METHOD_PEAP = 'PEAP'
export const DEVICE_SETTING_LAN_EAP_METHOD_TLS = 'TLS'
export const DEVICE_SETTING_LAN_EAP_METHOD_TTLS = 'TTLS'

// Automatic enrolment for certificates (SCEP)
export const DEVICE_SETTING_SCEP = 'SCEP'
export const DEVICE_SETTING_SCEP_STATUS = 'SCEP Status'
export const DEVICE_SETTING_SCEP_RENEWAL_MODE_DAYS = 'DAYS'
export const DEVICE_SETTING_SCEP_RENEWAL_MODE_PERCENTAGE = 'PERCENTAGE'
export const DEVICE_SETTING_SCEP_ENABLED = 'SCEP Enabled'

// The value of a switched-off setting that offers a choice while it is on
export const DEVICE_SETTING_CUSTOM_TOGGLE_OFF = 'Off'
