import type { TFunction } from 'i18next';

/** Wind is recorded as -10..10: from the left below 0, from the right above. */
export const STRONGEST_WIND = 10;

/** Half a step on rounds to the right. Distances are in pixels, `from` the thumb's place before. */
export function windAfterDrag(from: number, moved: number, travel: number): number {
  const place = Math.min(travel, Math.max(0, from + moved));
  // Without the addition a wind of -0 would be told.
  return Math.round((place / travel) * 2 * STRONGEST_WIND - STRONGEST_WIND) + 0;
}

export function describeWind(t: TFunction, value: number): string {
  if (value === 0) return t('spoken.noWind');
  const side = value < 0 ? 'spoken.windFromLeft' : 'spoken.windFromRight';
  return t(side, { strength: Math.abs(value) });
}
