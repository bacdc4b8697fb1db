import { useMemo } from 'react';
import { toDateString } from '@/shared/days';
import { settlePanes } from './commands';
import type { ShootingDisplaySettings } from './displaySettings';
import { stripOrder } from './engine/stripOrder';
import { DisplaySettingsModal } from './settings/DisplaySettingsModal';
import { useBookState, useRecorder, useRecorderOptions } from './useRecorder';

export function RecorderSettings({ onClose }: { onClose: () => void }) {
  const recorder = useRecorder();
  const targets = useBookState((state) => state.targets);
  const current = useBookState((state) => state.currentTargetIndex);
  const others = useMemo(
    () =>
      stripOrder(targets, toDateString(new Date()))
        .filter(({ index }) => index !== current)
        .map(({ target }) => target),
    [targets, current],
  );
  const change = async (changes: Partial<ShootingDisplaySettings>) => {
    const endsPanes = changes.splitScreenEnabled === false;
    if (!endsPanes || (await settlePanes(recorder))) recorder.changeSettings(changes);
  };
  return (
    <DisplaySettingsModal
      visible
      onClose={onClose}
      settings={useRecorderOptions((options) => options.settings)}
      onChange={(changes) => void change(changes)}
      hasEvent={useBookState((state) => state.eventId !== null)}
      compareTargets={others}
      compared={useRecorderOptions((options) => options.compared)}
      onToggleCompared={(target) => recorder.toggleCompared(target)}
      onClearCompared={() => recorder.clearCompared()}
    />
  );
}
