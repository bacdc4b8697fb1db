import type { TouchTime } from './touchTime.types';

/** Touches are handled on a thread that nothing else keeps busy. */
export const touchTime: TouchTime = () => {
  'worklet';
  return Date.now();
};
