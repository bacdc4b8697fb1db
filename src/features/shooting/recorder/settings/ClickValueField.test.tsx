import { fireEvent, screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { ClickValueField } from './ClickValueField';

test('what was written counts even when the settings close around the field', async () => {
  const change = jest.fn();
  const { unmount } = await renderInApp(<ClickValueField value={4.5} onChange={change} />);
  fireEvent.change(screen.getByRole('textbox'), { target: { value: '2,5' } });
  expect(change).not.toHaveBeenCalled();
  unmount();
  expect(change).toHaveBeenCalledWith(2.5);
});
