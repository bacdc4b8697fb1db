import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { renderInApp } from '@/testing/render';
import { SettingsSwitch } from './SettingsRow';

function Shared() {
  const [isShared, setIsShared] = useState(true);
  return <SettingsSwitch title="Share" value={isShared} onValueChange={setIsShared} />;
}

const isOn = () => screen.getByRole('switch').getAttribute('aria-checked') === 'true';

test('a press anywhere on the row switches it', async () => {
  await renderInApp(<Shared />);
  fireEvent.click(screen.getByText('Share'));
  expect(isOn()).toBe(false);
});

test('a double tap that makes something private doesn’t share it again', async () => {
  await renderInApp(<Shared />);
  fireEvent.click(screen.getByRole('switch'));
  fireEvent.click(screen.getByRole('switch'));
  expect(isOn()).toBe(false);
});

test('a switch goes back although the clock was set back meanwhile', async () => {
  await renderInApp(<Shared />);
  fireEvent.click(screen.getByRole('switch'));
  const earlier = jest.spyOn(Date, 'now').mockReturnValue(Date.now() - 600_000);
  fireEvent.click(screen.getByRole('switch'));
  earlier.mockRestore();
  expect(isOn()).toBe(true);
});

test('a switch that asks first asks again right after "Cancel"', async () => {
  const ask = jest.fn();
  await renderInApp(<SettingsSwitch title="Share" value onValueChange={ask} />);
  fireEvent.click(screen.getByRole('switch'));
  fireEvent.click(screen.getByRole('switch'));
  expect(ask.mock.calls).toEqual([[false], [false]]);
});
