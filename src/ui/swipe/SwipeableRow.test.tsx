import { fireEvent, screen } from '@testing-library/react';
import { Text } from 'react-native';
import { playHaptic } from '@/platform/haptics';
import { renderInApp } from '@/testing/render';
import { darkColors } from '@/ui/theme/tokens';
import { SwipeableRow } from './SwipeableRow';
import {
  createCustomAction,
  createDeleteAction,
  createEditAction,
  createToggleFinishedAction,
} from './swipeActions';

jest.mock('@/platform/haptics');

test('an action is felt, then runs', async () => {
  const happened: string[] = [];
  const run = (what: string) => () => happened.push(what);
  jest.mocked(playHaptic).mockImplementation((effect) => happened.push(effect));
  await renderInApp(
    <SwipeableRow
      leftActions={[
        createEditAction(darkColors, 'Edit', run('edit'), 'Edit Anna Berg'),
        createCustomAction({ label: 'Rename', onPress: run('rename'), backgroundColor: '#123456' }),
      ]}
      rightActions={[createDeleteAction(darkColors, 'Delete', run('delete'))]}
    >
      <Text>Anna Berg</Text>
    </SwipeableRow>,
  );
  for (const name of ['Edit Anna Berg', 'Rename', 'Delete']) {
    fireEvent.click(screen.getByRole('button', { name }));
  }
  expect(happened).toEqual(['soft', 'edit', 'rename', 'effectDoubleClick', 'delete']);
});

test.each([
  { isFinished: true, label: 'Unfinished', backgroundColor: darkColors.warning },
  { isFinished: false, label: 'Finished', backgroundColor: darkColors.success },
])('an entry (finished: $isFinished) offers "$label"', ({ isFinished, ...shown }) => {
  const labels = { finished: 'Finished', unfinished: 'Unfinished' };
  expect(createToggleFinishedAction(darkColors, isFinished, labels, () => {})).toMatchObject(shown);
});
