/** Between two places that a phone sends. */
export const DEFAULT_BROADCAST_INTERVAL_SECONDS = 10;
/** Of one rider; the server refuses more for the rest of the minute. */
export const SERVER_POSITION_REQUESTS_PER_MINUTE = 30;
export const MAX_POINTS_PER_BATCH = 60;
export const MAX_BUFFERED_POINTS = 600;
export const MAX_BUFFERED_AGE_MS = 30 * 60_000;
/** Whoever moves less sends nothing. */
export const MIN_BROADCAST_DISTANCE_M = 20;
