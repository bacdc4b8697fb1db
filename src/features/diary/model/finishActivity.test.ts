import { makeDiaryActivity } from '@/testing/factories';
import { finishActivity } from './finishActivity';

const typed = makeDiaryActivity({
  custom_activity_name: ' Yoga ',
  distance_km: 5,
  duration_minutes: 30,
  shots_count: 20,
  shooting_session_ids: ['session'],
  heart_rate_avg: 140,
  synced_at: '2026-01-10T08:00:00.000Z',
  is_dirty: false,
});
const none = {
  custom_activity_name: null,
  distance_km: null,
  duration_minutes: 30,
  is_dry_firing: null,
  shots_count: null,
  shooting_session_ids: null,
};

test.each([
  { activity_type: 'running', kept: { distance_km: 5 } },
  { activity_type: 'other', kept: { distance_km: 5, custom_activity_name: 'Yoga' } },
  { activity_type: 'strength', kept: {} },
  { activity_type: 'shooting', is_dry_firing: true, kept: { is_dry_firing: true } },
  {
    activity_type: 'shooting',
    kept: { is_dry_firing: false, shots_count: 20, shooting_session_ids: ['session'] },
  },
] as const)('$activity_type keeps what applies to it', ({ kept, ...activity }) => {
  const finished = finishActivity({ ...typed, ...activity });
  expect(finished).toMatchObject({ ...none, ...kept, heart_rate_avg: 140, is_dirty: true });
});

test('of a rest nothing is kept', () => {
  const rest = finishActivity({ ...typed, activity_type: 'rest' });
  expect(rest).toMatchObject({ id: typed.id, duration_minutes: null, heart_rate_avg: null });
  expect(rest).not.toHaveProperty('shots_count');
});
