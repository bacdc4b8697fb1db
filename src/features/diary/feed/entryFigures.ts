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
