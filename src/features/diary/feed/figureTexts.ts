import type { TFunction } from 'i18next';
import { formatDuration } from '@/shared/durations';
import { formatNumber } from '@/shared/formatNumber';
import type { DiaryEntry } from '../model/diaryEntry';
import { sumNumbers } from '../model/sumNumbers';

export interface EntryFigures {
  /** To a tenth. */
  distanceKm: number;
  durationMinutes: number;
  shots: number;
  sessionCount: number;
}

/** What a row says was done; the entry's own sums count only without activities. */
export function entryFigures(entry: DiaryEntry): EntryFigures {
  const { activities = [], shooting_session_ids } = entry;
  const sources = activities.length > 0 ? activities : [entry];
  const linked = [
    ...(shooting_session_ids ?? []),
    // The wizard names a session in the entry and in its activity.
    ...activities.flatMap((activity) => activity.shooting_session_ids ?? []),
  ];
  return {
    distanceKm: Math.round(sumNumbers(sources.map(({ distance_km }) => distance_km)) * 10) / 10,
    durationMinutes: sumNumbers(sources.map(({ duration_minutes }) => duration_minutes)),
    shots: sumNumbers(activities.map(({ shots_count }) => shots_count)),
    sessionCount: new Set(linked).size,
  };
}

/** As a row writes them; nothing of what wasn't recorded. */
export function figureTexts(t: TFunction, entry: DiaryEntry) {
  const { distanceKm, durationMinutes, shots, sessionCount } = entryFigures(entry);
  return {
    done: [
      distanceKm > 0 && `${formatNumber(distanceKm)} km`,
      durationMinutes > 0 && formatDuration(durationMinutes),
    ].filter((text) => text !== false),
    aimed: [
      shots > 0 && `${formatNumber(shots)} ${t('diary.shots', { count: shots })}`,
      sessionCount > 0 && t('athletes.shootingCount', { count: sessionCount }),
    ].filter((text) => text !== false),
  };
}
