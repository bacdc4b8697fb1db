import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { i18n } from '@/i18n';
import { makeDiaryActivity } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import type { DiaryActivity } from '../model/diaryActivity';
import { ActivityEditor } from './ActivityEditor';

let activity: DiaryActivity;

function Editor({ start }: { start: Partial<DiaryActivity> }) {
  const [edited, setEdited] = useState(() =>
    makeDiaryActivity({ activity_type: 'running', ...start }),
  );
  activity = edited;
  return <ActivityEditor activity={edited} index={0} onChange={setEdited} onRemove={() => {}} />;
}

// Looking for roles would take seconds among the hundreds of minutes to choose from.
const press = (name: string) => {
  const labelled = screen.queryByLabelText(name);
  const texts = labelled ? [labelled] : screen.getAllByText(name);
  fireEvent.click(texts.find((text) => text.closest('button'))!);
};
const field = (testId: string) => screen.getByTestId<HTMLInputElement>(testId);
const type = (testId: string, text: string) => {
  for (let end = 1; end <= text.length; end += 1) {
    fireEvent.change(field(testId), { target: { value: text.slice(0, end) } });
  }
};

beforeEach(() => i18n.changeLanguage('en'));

test('zones typed key by key raise the totals, which never fall again', async () => {
  await renderInApp(<Editor start={{ duration_minutes: 60, distance_km: 10 }} />);
  press('Intensity (RPE): Zones');
  press('Add Zone');
  expect(activity.intensity).toBeNull();
  type('zone-km-1', '1,5');
  expect(activity).toMatchObject({ distance_km: 10, zone_splits: [{ zone: 2, distance_km: 1.5 }] });
  type('zone-minutes-1', '90');
  expect(activity).toMatchObject({ duration_minutes: 90, intensity: 4 });
  type('zone-minutes-1', '30');
  expect(activity).toMatchObject({ duration_minutes: 90, distance_km: 10 });

  press('Tempo');
  expect(activity.zone_splits?.map((split) => split.duration_minutes)).toEqual([27, 45, 18]);
  press('Remove, Zone 3');
  expect(activity.zone_splits).toEqual([
    { zone: 2, duration_minutes: 27, sort_order: 0 },
    { zone: 4, duration_minutes: 18, sort_order: 1 },
  ]);
  press('Intensity (RPE): Simple');
  expect(activity).toMatchObject({ zone_splits: null, intensity: null, duration_minutes: 90 });
});

test('kilometres are timed one by one', async () => {
  await renderInApp(<Editor start={{ distance_km: 1.3 }} />);
  press('Break into kilometres');
  type('activity-segment-time-2', '4:35');
  expect(field('activity-segment-time-2').value).toBe('4:35');
  expect(activity.km_segments).toMatchObject([
    { distance_km: 1, duration_seconds: null },
    { distance_km: 0.3, duration_seconds: 275 },
  ]);
});

test('a step is added to the distance that was just typed', async () => {
  await renderInApp(<Editor start={{}} />);
  type('activity-distance', '4,37');
  press('+1');
  expect(activity.distance_km).toBe(5.4);
  expect(field('activity-distance').value).toBe('5.4');
});

test('a duration pressed again is taken back, but not by a double tap', async () => {
  await renderInApp(<Editor start={{}} />);
  const time = jest.spyOn(Date, 'now').mockReturnValue(10_000);
  press('1h');
  time.mockReturnValue(10_200);
  press('1h');
  expect(activity.duration_minutes).toBe(60);
  time.mockReturnValue(11_000);
  press('1h');
  expect(activity.duration_minutes).toBeNull();
  time.mockRestore();
});
