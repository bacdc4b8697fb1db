/** The server's API root, fixed per build: https, and its path ends in "/api". */
export const API_URL = process.env.EXPO_PUBLIC_API_URL || 'https://kestrova.example/api';

/**
 * The server's web platform, where the links begin that people open. Pass such a link through
 * `http.addressOf`: a browser's client may know the server by another address.
 */
export const PLATFORM_URL = API_URL.replace(/\/api$/, '');

/** Of one attempt, from the request to the end of the answer. */
export const API_TIMEOUT_MS = 30_000;
export const UPLOAD_TIMEOUT_MS = 60_000;

/** After the first attempt. */
export const API_MAX_RETRIES = 3;
export const API_RETRY_BASE_DELAY_MS = 1000;
export const API_RETRY_JITTER_MS = 500;
