/** The system keeps it: a changed name would leave the old task behind on every phone. */
export const BACKGROUND_TASK = 'healthSync';
