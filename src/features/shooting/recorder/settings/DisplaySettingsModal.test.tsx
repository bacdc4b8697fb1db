import { fireEvent, screen } from '@testing-library/react';
import { useDialogs } from '@/shared/dialogs';
import { renderInApp, resizeWindow } from '@/testing/render';
import { defaultDisplaySettings } from '../displaySettings';
import { DisplaySettingsModal } from './DisplaySettingsModal';

test.each([
  { splitScreenEnabled: true, changes: [[{ splitScreenEnabled: false }]], questions: 0 },
  { splitScreenEnabled: false, changes: [], questions: 1 },
])(
  'without an event the split screen can be ended, but not begun: $splitScreenEnabled',
  async ({ splitScreenEnabled, changes, questions }) => {
    resizeWindow(1180, 820);
    useDialogs.setState([], true);
    const change = jest.fn();
    await renderInApp(
      <DisplaySettingsModal
        visible
        hasEvent={false}
        settings={{ ...defaultDisplaySettings, splitScreenEnabled }}
        onChange={change}
        onClose={jest.fn()}
        compareTargets={[]}
        compared={[]}
        onToggleCompared={jest.fn()}
        onClearCompared={jest.fn()}
      />,
    );
    fireEvent.click(screen.getByRole('switch', { name: /^Enable Split Screen/ }));
    expect(change.mock.calls).toEqual(changes);
    expect(useDialogs.getState()).toHaveLength(questions);
  },
);
