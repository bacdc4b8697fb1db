import { act, fireEvent, screen } from '@testing-library/react';
import { useState } from 'react';
import { Text, TextInput } from 'react-native';
import { confirm } from '@/shared/dialogs';
import { renderInApp, resizeWindow } from '@/testing/render';
import { DialogHost } from './DialogHost';
import { FormModal } from './FormModal';

test.each([
  { name: 'enabled', props: {}, saves: 1 },
  { name: 'not replaced', props: { rightButton: false }, saves: 1 },
  { name: 'disabled', props: { saveDisabled: true }, saves: 0 },
  { name: 'loading', props: { isLoading: true }, saves: 0 },
])('a press on the save button while $name saves $saves times', async ({ props, saves }) => {
  const onSave = jest.fn();
  await renderInApp(
    <FormModal visible title="Bib" onClose={() => {}} onSave={onSave} saveLabel="Done" {...props}>
      {null}
    </FormModal>,
  );
  fireEvent.click(screen.getByRole('button', { name: 'Done' }));
  expect(onSave).toHaveBeenCalledTimes(saves);
});

test('a right button stands in for the save button, even where that is hidden', async () => {
  await renderInApp(
    <FormModal visible title="Bib" onClose={() => {}} hideSave rightButton={<Text>Scan</Text>}>
      {null}
    </FormModal>,
  );
  expect(screen.getByText('Scan')).toBeTruthy();
  expect(screen.getAllByRole('button')).toHaveLength(1);
});

test.each([
  { width: 390, height: 844, limit: '' },
  { width: 844, height: 390, limit: '' },
  { width: 650, height: 900, limit: '600px' },
  { width: 1000, height: 700, limit: '700px' },
  { width: 1000, height: 700, narrow: true, limit: '500px' },
])('in a window of $width x $height the form is limited to "$limit"', async (sample) => {
  resizeWindow(sample.width, sample.height);
  await renderInApp(
    <FormModal visible title="Bib" onClose={() => {}} narrow={sample.narrow}>
      <Text>Body</Text>
    </FormModal>,
  );
  const column = screen.getByText('Body').parentElement!;
  expect(getComputedStyle(column).maxWidth).toBe(sample.limit);
});

test('going back closes a question above the form first, then the form', async () => {
  const onDismiss = jest.fn();
  function Screen() {
    const [isOpen, setIsOpen] = useState(true);
    const leave = async () => {
      if (await confirm({ title: 'Leave?', confirmText: 'Leave' })) setIsOpen(false);
    };
    return (
      <>
        <DialogHost />
        <FormModal visible={isOpen} title="Bib" onClose={leave} onDismiss={onDismiss}>
          <TextInput aria-label="Number" autoFocus />
        </FormModal>
      </>
    );
  }
  await renderInApp(<Screen />);
  const pressEscape = () =>
    act(async () => fireEvent.keyDown(document.activeElement!, { key: 'Escape' }));

  expect(document.activeElement).toBe(screen.getByLabelText('Number'));
  await pressEscape();
  expect(screen.getByText('Leave?')).toBeTruthy();
  await pressEscape();
  expect(screen.queryByText('Leave?')).toBeNull();
  expect(screen.getByLabelText('Number')).toBeTruthy();

  await pressEscape();
  expect(onDismiss).not.toHaveBeenCalled();
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Leave' })));
  expect(screen.queryByLabelText('Number')).toBeNull();
  expect(onDismiss).toHaveBeenCalledTimes(1);
});
