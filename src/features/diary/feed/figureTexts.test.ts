import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { entryFigures } from './figureTexts';

const own = { distance_km: 7, duration_minutes: 30, shooting_session_ids: ['a', 'b'] };
const nothing = { distance_km: null, duration_minutes: null, shots_count: null };

test.each<{ what: string; activities?: Partial<DiaryActivity>[]; figures: object }>([
  {
    what: 'without activities its own sums',
    figures: { distanceKm: 7, durationMinutes: 30, shots: 0, sessionCount: 2 },
  },
  {
    what: 'those of its activities, to a tenth',
    activities: [
      { distance_km: 0.1, duration_minutes: 20, shots_count: 40 },
      { distance_km: 0.2, duration_minutes: 25, shots_count: 10 },
    ],
    figures: { distanceKm: 0.3, durationMinutes: 45, shots: 50, sessionCount: 2 },
  },
  {
    what: 'a session once that entry and activity both name',
    activities: [{ ...nothing, shooting_session_ids: ['b', 'c'] }],
    figures: { distanceKm: 0, durationMinutes: 0, shots: 0, sessionCount: 3 },
  },
])('an entry shows $what', ({ activities, figures }) => {
  const entry = makeDiaryEntry({
    ...own,
    activities: activities?.map((fields) => makeDiaryActivity({ ...nothing, ...fields })),
  });
  expect(entryFigures(entry)).toEqual(figures);
});
