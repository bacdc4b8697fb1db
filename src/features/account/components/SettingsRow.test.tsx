import { fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { renderInApp } from '@/testing/render';
import { SettingsSwitch } from './SettingsRow';

function Shared() {
  const [isShared, setIsShared] = useState(true);
  return <SettingsSwitch title="Share" value={isShared} onValueChange={setIsShared} />;
}

test('a press on the row switches once, and so does one on the switch', async () => {
  await renderInApp(<Shared />);
  const toggle = screen.getByRole<HTMLInputElement>('switch');
  fireEvent.click(screen.getByText('Share'));
  expect(toggle.checked).toBe(false);
  jest.spyOn(Date, 'now').mockReturnValue(Date.now() + 1000);
  fireEvent.click(toggle);
  expect(toggle.checked).toBe(true);
});

test('a double tap that makes something private doesn’t share it again', async () => {
  await renderInApp(<Shared />);
  const toggle = screen.getByRole<HTMLInputElement>('switch');
  fireEvent.click(toggle);
  fireEvent.click(toggle);
  expect(toggle.checked).toBe(false);
});
