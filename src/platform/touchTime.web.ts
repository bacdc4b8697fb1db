import type { TouchTime } from './touchTime.types';

/** A busy page handles touches late, and a tap must not pass for a hold then. */
export const touchTime: TouchTime = () => window.event?.timeStamp ?? performance.now();
