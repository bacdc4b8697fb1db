import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { sumNumbers } from '@/features/diary/model/sumNumbers';

/** What the log of a planned session and its diary entry both tell: the log's fields, and what the diary calls them. */
export const diaryFigures = {
  actual_duration_minutes: 'duration_minutes',
  actual_distance_km: 'distance_km',
  rpe: 'intensity',
} as const;

export const figures = Object.keys(diaryFigures) as (keyof typeof diaryFigures)[];

export type Done = Pick<DiaryActivity, (typeof diaryFigures)[keyof typeof diaryFigures]>;

/** What an entry tells of its training as a whole: minutes and kilometres add up, efforts don't. */
export function amountOf(
  activities: readonly Done[],
  figure: keyof typeof diaryFigures,
): number | null {
  if (figure === 'rpe' && activities.length > 1) return null;
  return sumNumbers(activities.map((activity) => activity[diaryFigures[figure]])) || null;
}

/** Sums of the same numbers differ in their last places. */
export const isSameFigure = (one: unknown, other: unknown) =>
  Math.abs(sumNumbers([one]) - sumNumbers([other])) < 0.001;
