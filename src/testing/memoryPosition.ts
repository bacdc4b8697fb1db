import type { GpsFix, PositionListener, WatchPosition } from '@/platform/positionWatch.types';

/** Stands in for the device's position in every test file: tests tell where it is. */
export const position = {
  answer: 'allowed' as 'allowed' | 'missing' | 'refused',
  watches: new Set<PositionListener>(),

  move(fix: Partial<GpsFix>): void {
    const whole = { latitude: 0, longitude: 0, accuracy: 5, timestamp: 0, speed: null, ...fix };
    for (const { onFix } of this.watches) onFix(whole);
  },
  fail(why: 'refused' | Error): void {
    for (const { onFailure } of this.watches) onFailure(why);
  },
};

export const watchPosition: WatchPosition = async (listener) => {
  if (position.answer !== 'allowed') return position.answer;
  position.watches.add(listener);
  return () => void position.watches.delete(listener);
};
