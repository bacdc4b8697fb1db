import { act, renderHook } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { addDays, toDateString } from '@/shared/days';
import { makeAthlete, makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { computeTrainingLoad } from './model/trainingLoad';
import { useAthleteTsb, useAthleteTsbSeries } from './useAthleteTsb';

const daysAgo = (days: number) => toDateString(addDays(new Date(), -days));
const hour = { activity_type: 'skiing', duration_minutes: 60, intensity: 5 } as const;
const entry = (id: string, days: number, athlete_id = 'eva') =>
  makeDiaryEntry({ id, athlete_id, entry_date: daysAgo(days) });
const activity = (diary_entry_id: string) =>
  makeDiaryActivity({ ...hour, id: `of ${diary_entry_id}`, diary_entry_id });

beforeEach(() => {
  appStore.setState(appStore.getInitialState(), true);
  appStore.setState({
    athletes: [makeAthlete({ id: 'eva' }), makeAthlete({ id: 'resting' })],
    diaryEntries: [
      // Its copy of the activity counts only where there is no record of it.
      { ...entry('today', 0), activities: [activity('today')] },
      { ...entry('received', 3), activities: [activity('received')] },
      entry('in autumn', 60),
      entry('long ago', 110),
      entry('rest', 0, 'resting'),
    ],
    diaryActivities: [activity('today'), activity('in autumn'), activity('long ago')],
  });
});

test('the form of each day rests on all the diary that it needs', () => {
  const { result } = renderHook(() => useAthleteTsbSeries('eva', 30));
  const dailyTss = new Map([0, 3, 60, 110].map((days) => [daysAgo(days), 54.76]));
  const expected = Array.from({ length: 30 }, (_, index) => {
    const { tsb } = computeTrainingLoad(dailyTss, addDays(new Date(), index - 29));
    return [daysAgo(29 - index), tsb];
  });
  expect([...result.current]).toEqual(expected);
  expect(renderHook(() => useAthleteTsb('eva')).result.current).toBe(expected[29]![1]);
});

test('the map stays the same until the athlete’s diary changes', () => {
  const { result } = renderHook(() => useAthleteTsbSeries('eva', 30));
  const before = result.current;
  act(() => appStore.setState({ athletes: [...appStore.getState().athletes] }));
  expect(result.current).toBe(before);
  act(() => appStore.getState().setDiaryActivities([]));
  expect(result.current).not.toBe(before);
});

test('without any load there is no form', () => {
  for (const athlete of ['resting', 'stranger', null]) {
    expect(renderHook(() => useAthleteTsb(athlete)).result.current).toBeNull();
  }
});
