/** Addresses that begin with this, and "://", open the application. */
export const APP_URL_SCHEME = 'quorra'

export const EULA_URL = 'https://www.vexo.example/legal/eula'
export const PRIVACY_POLICY_URL = 'https://www.vexo.example/legal/privacy'
export const TERMS_OF_SERVICE = 'https://info.orvel.example/terms-of-service'
export const VEXO_BLOG = 'https://info.orvel.example/blog'
export const ORVEL_DOWNLOAD_URL = 'https://www.vexo.example/orvel'
export const FEEDBACK_URL = 'https://info.orvel.example/app-feedback'
/** Shown as text under the QR code that leads to the mobile application. */
export const ORVEL_DOMAIN = 'orvel.example'
/** The report behind the advice on how much to drink. */
export const HYDRATION_REPORT_URL = 'https://doi.org/10.17226/10925'
