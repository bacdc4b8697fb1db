import { makeDiaryActivity } from '@/testing/factories';
import { changeActivityType } from './changeActivityType';
import type { ActivityType, DiaryActivity } from './diaryActivity';

const measures = { distance_km: 12, duration_minutes: 60, heart_rate_avg: 150, intensity: 7 };
const zones = { zone_splits: [{ zone: 4, duration_minutes: 60 }] };
const run = makeDiaryActivity({ activity_type: 'running', ...measures, ...zones });

test.each<{ type: ActivityType; left: Partial<DiaryActivity> }>([
  { type: 'skiing', left: { ...measures, ...zones } },
  { type: 'strength', left: { ...measures, ...zones, distance_km: null } },
  {
    type: 'shooting',
    left: { duration_minutes: 60, distance_km: null, intensity: null, zone_splits: null },
  },
  { type: 'rest', left: { duration_minutes: null, heart_rate_avg: null, zone_splits: null } },
])('a run turned into $type keeps $left, and all of it when it is a run again', (given) => {
  const changed = changeActivityType(run, given.type);
  expect(changed.activity).toMatchObject({ activity_type: given.type, ...given.left });
  const again = changeActivityType(changed.activity, 'running', changed.laidAside);
  expect(again).toEqual({ activity: run, laidAside: {} });
});
