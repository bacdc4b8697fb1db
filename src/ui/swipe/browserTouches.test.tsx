import { fireEvent, screen } from '@testing-library/react';
import { renderInApp } from '@/testing/render';
import { Pressable } from '@/ui/components/Pressable';
import { cancelPress } from './browserTouches';

test('a press that turns into a drag does not count; the next one does', async () => {
  const onPress = jest.fn();
  await renderInApp(<Pressable role="button" onPress={onPress} />);
  const button = screen.getByRole('button');

  fireEvent.mouseDown(button);
  cancelPress();
  fireEvent.pointerUp(button);
  fireEvent.mouseUp(button);
  fireEvent.click(button);
  expect(onPress).not.toHaveBeenCalled();

  await new Promise((resolve) => setTimeout(resolve));
  fireEvent.click(button);
  expect(onPress).toHaveBeenCalledTimes(1);
});
