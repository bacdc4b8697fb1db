// Fixed when the app is built: set the variable to build for another site or store. The build
// replaces only whole expressions such as `process.env.EXPO_PUBLIC_SUPPORT_EMAIL`. Where a
// variable is missing or empty, the default counts.

/** Without a slash at its end; each path below begins with one. */
export const LEGAL_BASE_URL = process.env.EXPO_PUBLIC_LEGAL_BASE_URL || 'https://kestrova.example';

export const PRIVACY_POLICY_URL =
  LEGAL_BASE_URL + (process.env.EXPO_PUBLIC_PRIVACY_POLICY_PATH || '/privacy');
export const TERMS_OF_SERVICE_URL =
  LEGAL_BASE_URL + (process.env.EXPO_PUBLIC_TERMS_OF_SERVICE_PATH || '/terms');
export const IMPRESSUM_URL =
  LEGAL_BASE_URL + (process.env.EXPO_PUBLIC_IMPRESSUM_PATH || '/impressum');
export const COOKIE_POLICY_URL =
  LEGAL_BASE_URL + (process.env.EXPO_PUBLIC_COOKIE_POLICY_PATH || '/legal/cookie-policy');
export const MEDICAL_DISCLAIMER_URL =
  LEGAL_BASE_URL + (process.env.EXPO_PUBLIC_MEDICAL_DISCLAIMER_PATH || '/legal/medical-disclaimer');
export const WITHDRAWAL_URL =
  LEGAL_BASE_URL + (process.env.EXPO_PUBLIC_WITHDRAWAL_PATH || '/legal/right-of-withdrawal');
export const ACCOUNT_DELETION_URL =
  LEGAL_BASE_URL + (process.env.EXPO_PUBLIC_ACCOUNT_DELETION_PATH || '/privacy/account-deletion');

export const TERMS_OF_SERVICE_URL_IOS =
  process.env.EXPO_PUBLIC_TERMS_OF_SERVICE_URL_IOS ||
  'https://www.apple.com/legal/internet-services/itunes/dev/stdeula/';

export const SUPPORT_EMAIL = process.env.EXPO_PUBLIC_SUPPORT_EMAIL || 'support@kestrova.example';
/** The app's maker. */
export const COMPANY_NAME = '.pellucor';
export const COMPANY_URL = process.env.EXPO_PUBLIC_COMPANY_URL || 'https://kestrova.example';

export const APP_STORE_URL =
  process.env.EXPO_PUBLIC_APP_STORE_URL || 'https://apps.apple.com/app/kestrova';
export const PLAY_STORE_URL =
  process.env.EXPO_PUBLIC_PLAY_STORE_URL ||
  'https://play.google.com/store/apps/details?id=app.kestrova.mobile';
/** Where a phone gets its health data service when it has none. */
export const HEALTH_CONNECT_URL =
  'https://play.google.com/store/apps/details?id=com.google.android.apps.healthdata';

/** The terms for the store that this app comes from. */
export function getTermsOfServiceUrl(): string {
  return TERMS_OF_SERVICE_URL;
}

/** The listing in the store that this app comes from. */
export function getAppStoreUrl(): string {
  return PLAY_STORE_URL;
}
