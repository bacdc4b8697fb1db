import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { i18n } from '@/i18n';
import { renderInApp } from '@/testing/render';
import type { ZoneSplit } from '../../model/diaryActivity';
import { ZoneChips } from './ZoneChips';

let splits: ZoneSplit[];

function Chips({ start }: { start: ZoneSplit[] }) {
  const [current, setCurrent] = useState(start);
  splits = current;
  return (
    <ZoneChips
      showDistance
      showDuration
      splits={current}
      totalDistance={10}
      totalDuration={60}
      onChange={setCurrent}
    />
  );
}

const open = (zone: number) =>
  act(async () => fireEvent.click(screen.getByTestId(`wizard-zone-${zone}`)));
const press = (text: string) => act(async () => fireEvent.click(screen.getByText(text)));
const pick = (part: string, value: string) =>
  fireEvent.change(screen.getByTestId(`duration-wheel-${part}`), { target: { value } });

beforeEach(() => {
  // Jest's web environment has no dialogs.
  HTMLDialogElement.prototype.showModal = function show() {
    this.open = true;
  };
  HTMLDialogElement.prototype.close = () => {};
  return i18n.changeLanguage('en');
});

test('a zone is filled, changed and emptied in its dialog', async () => {
  await renderInApp(
    <Chips
      start={[
        { zone: 5, duration_minutes: 10 },
        { zone: 1, duration_minutes: 20 },
      ]}
    />,
  );
  await open(4);
  pick('minutes', '5');
  pick('seconds', '30');
  fireEvent.change(screen.getByLabelText('Distance'), { target: { value: '2,5' } });
  await press('Save');
  expect(splits).toEqual([
    { zone: 1, duration_minutes: 20, sort_order: 0 },
    { zone: 4, duration_minutes: 5.5, distance_km: 2.5, sort_order: 1 },
    { zone: 5, duration_minutes: 10, sort_order: 2 },
  ]);

  await open(1);
  await press('+5');
  await press('Save');
  expect(splits[0]).toMatchObject({ zone: 1, duration_minutes: 25 });

  await open(1);
  pick('minutes', '0');
  await press('Clear');
  expect(splits.map(({ zone, sort_order }) => [zone, sort_order])).toEqual([
    [4, 0],
    [5, 1],
  ]);
});
