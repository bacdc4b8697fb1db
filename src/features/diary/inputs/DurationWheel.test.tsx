import { fireEvent, screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { DurationWheel } from './DurationWheel';

test.each([
  { value: 5, part: 'seconds', picked: '1', minutes: 5.02 },
  { value: 45.5, part: 'minutes', picked: '5', minutes: 5.5 },
  { value: 420, part: 'seconds', picked: '30', minutes: 420.5 },
  { value: 1, part: 'minutes', picked: '0', minutes: null },
])('$value minutes with $picked $part are $minutes', async (row) => {
  const onChange = jest.fn();
  await renderInApp(<DurationWheel value={row.value} onChange={onChange} />);
  const wheel = screen.getByTestId<HTMLSelectElement>(`duration-wheel-${row.part}`);
  fireEvent.change(wheel, { target: { value: row.picked } });
  expect(onChange.mock.calls).toEqual([[row.minutes]]);
});
