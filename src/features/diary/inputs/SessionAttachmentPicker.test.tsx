import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { appStore } from '@/data/store/appStore';
import { makeShootingSession } from '@/testing/factories';
import { renderInApp } from '@/testing/render';
import { SessionAttachmentPicker } from './SessionAttachmentPicker';

function Picker() {
  const [date, setDate] = useState('2026-01-10');
  const [ids, setIds] = useState<string[]>([]);
  return (
    <>
      <SessionAttachmentPicker
        athleteId="anna"
        date={date}
        selectedSessionIds={ids}
        onSelectionChange={setIds}
      />
      <button type="button" onClick={() => setDate('2026-01-11')}>
        next day
      </button>
    </>
  );
}

const options = () =>
  screen
    .queryAllByTestId(/^diary-session-option-/)
    .map((option) => [option.dataset.testid?.split('-').at(-1), option.ariaChecked]);

test('the chosen shootings can still be unticked after the day was changed', async () => {
  const shooting = { athlete_id: 'anna', session_date: '2026-01-10' };
  appStore.setState({
    shootingSessions: [
      makeShootingSession({ ...shooting, id: 'morning' }),
      makeShootingSession({ ...shooting, id: 'noon' }),
      makeShootingSession({ ...shooting, id: 'deleted', deleted_at: '2026-01-10T12:00:00.000Z' }),
      makeShootingSession({ ...shooting, id: 'others', athlete_id: 'ben' }),
      makeShootingSession({ ...shooting, id: 'later', session_date: '2026-01-11' }),
    ],
  });
  await renderInApp(<Picker />);
  act(() => void fireEvent.click(screen.getByTestId('diary-session-option-noon')));
  expect(options()).toEqual([
    ['morning', 'false'],
    ['noon', 'true'],
  ]);
  act(() => void fireEvent.click(screen.getByText('next day')));
  expect(options()).toEqual([
    ['noon', 'true'],
    ['later', 'false'],
  ]);
  act(() => void fireEvent.click(screen.getByTestId('diary-session-option-noon')));
  expect(options()).toEqual([['later', 'false']]);
});
