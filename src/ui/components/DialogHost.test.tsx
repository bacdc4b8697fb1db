import { act, fireEvent, screen } from '@testing-library/react';
import { confirm, type DialogButton, showDialog } from '@/shared/dialogs';
import { renderInApp } from '@/testing/render';
import { DialogHost } from './DialogHost';

const goBack = () => act(async () => fireEvent.keyDown(document.body, { key: 'Escape' }));
const press = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));

test('dialogs asked for at once come one after another', async () => {
  await renderInApp(<DialogHost />);
  const answers: boolean[] = [];
  await act(async () => {
    for (const title of ['First', 'Second']) {
      void confirm({ title, confirmText: 'Delete' }).then((answer) => answers.push(answer));
    }
  });
  expect(screen.queryByText('Second')).toBeNull();

  const deletesFirst = screen.getByRole('button', { name: 'Delete' });
  await act(async () => {
    fireEvent.click(deletesFirst);
    fireEvent.click(deletesFirst);
  });
  expect(answers).toEqual([true]);
  expect(screen.queryByText('First')).toBeNull();

  await press('Cancel');
  expect(answers).toEqual([true, false]);
  expect(screen.queryByText('Second')).toBeNull();
});

const cancel: DialogButton = { text: 'Cancel', style: 'cancel' };
const [camera, library] = [{ text: 'Camera' }, { text: 'Library' }];

test.each([
  { name: 'one button', buttons: [camera], pressed: 'Camera' },
  { name: 'a cancel button', buttons: [camera, cancel, library], pressed: 'Cancel' },
  { name: 'two equal buttons', buttons: [camera, library], pressed: null },
  { name: 'an answer needed', buttons: [camera, cancel], mustAnswer: true, pressed: null },
])('going back from a dialog with $name presses $pressed', async (sample) => {
  await renderInApp(<DialogHost />);
  let pressed: string | null = null;
  const buttons = sample.buttons.map((button) => ({
    ...button,
    onPress: () => {
      pressed = button.text;
    },
  }));
  act(() => showDialog({ title: 'Photo', buttons, mustAnswer: sample.mustAnswer }));
  await goBack();
  expect(pressed).toBe(sample.pressed);
  expect(screen.queryByText('Photo') === null).toBe(sample.pressed !== null);
  if (!sample.pressed) await press('Camera');
});
