import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { layOut } from '@/testing/layOut';
import { renderInApp } from '@/testing/render';
import { Wheel } from './Wheel';

const options = [2003, 2002, 2001, 2000].map((value) => ({ value, label: `${value}` }));

function Years() {
  const [year, setYear] = useState(2002);
  return <Wheel label="Year" options={options} value={year} onChange={setYear} />;
}

test('a turn that is taken back before its end leads back', async () => {
  layOut(0);
  const scroll = jest.fn();
  Element.prototype.scroll = scroll;
  const place = () => scroll.mock.lastCall?.[0].top / 44;
  await renderInApp(<Years />);
  await waitFor(() => expect(place()).toBe(1));
  const list = scroll.mock.contexts[0] as Element;
  list.scrollTop = 44;
  fireEvent.scroll(list);

  const wheel = screen.getByRole('spinbutton');
  act(() => void fireEvent.keyDown(wheel, { key: 'ArrowDown' }));
  expect(place()).toBe(2);
  act(() => void fireEvent.keyDown(wheel, { key: 'ArrowUp' }));
  expect(place()).toBe(1);
});
