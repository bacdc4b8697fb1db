import { makeAthleteAvailability } from '@/testing/factories';
import {
  availabilityCoversDay,
  availabilityHistoryFor,
  currentAvailabilityIn,
} from './availability';

test.each([
  { starts_on: '2026-01-10', ends_on: null, covered: ['10', '11', '12'] },
  { starts_on: '2026-01-10', ends_on: '', covered: ['10', '11', '12'] },
  { starts_on: '2026-01-10', ends_on: '2026-01-11', covered: ['10', '11'] },
  { starts_on: '', ends_on: null, covered: [] },
])('from "$starts_on" to "$ends_on" are the days $covered', ({ covered, ...block }) => {
  const days = ['09', '10', '11', '12'].filter((day) =>
    availabilityCoversDay(block, `2026-01-${day}`),
  );
  expect(days).toEqual(covered);
});

const blocks = [
  { id: 'ill', starts_on: '2026-01-05', created_at: '2026-01-05T07:00:00Z' },
  { id: 'undated', starts_on: '2026-01-08', created_at: undefined },
  { id: 'injured', starts_on: '2026-01-08', created_at: '2026-01-08T07:00:00Z' },
  { id: 'twin', starts_on: '2026-01-08', created_at: '2026-01-08T07:00:00Z' },
  { id: 'later', starts_on: '2026-02-01' },
  { id: 'other', starts_on: '2026-01-09', athlete_id: 'somebody else' },
].map(makeAthleteAvailability);
const { athlete_id } = makeAthleteAvailability();

test('the history begins with the newest start and keeps the order of equal ones', () => {
  const ids = availabilityHistoryFor(blocks, athlete_id).map((block) => block.id);
  expect(ids).toEqual(['later', 'undated', 'injured', 'twin', 'ill']);
});

test.each([
  ['2026-01-04', undefined],
  ['2026-01-07', 'ill'],
  ['2026-01-10', 'injured'],
  ['2026-02-01', 'later'],
])('on %s the current block is %s', (day, id) => {
  expect(currentAvailabilityIn(blocks, athlete_id, day)?.id).toBe(id);
});
