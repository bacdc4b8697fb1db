import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { sumNumbers } from '@/features/diary/model/sumNumbers';

/** What the log of a planned session and its diary entry both tell: the log's fields, and what the diary calls them. */
export const diaryFigures = {
  actual_duration_minutes: 'duration_minutes',
  actual_distance_km: 'distance_km',
  rpe: 'intensity',
} as const;

/** Those that an entry's activities add up to. */
export const doneFigures = ['actual_duration_minutes', 'actual_distance_km'] as const;

export type Done = Pick<DiaryActivity, 'duration_minutes' | 'distance_km'>;

export const amountOf = (activities: readonly Done[], figure: (typeof doneFigures)[number]) =>
  sumNumbers(activities.map((activity) => activity[diaryFigures[figure]]));

/** Sums of the same numbers differ in their last places. */
export const isSameFigure = (one: unknown, other: unknown) =>
  Math.abs(sumNumbers([one]) - sumNumbers([other])) < 0.001;
