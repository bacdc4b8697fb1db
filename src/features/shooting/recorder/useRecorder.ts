import { createContext, useContext } from 'react';
import { useStore as useZustandStore } from 'zustand';
import { useStore } from '@/data/store/useStore';
import type { ShootingDisplaySettings } from './displaySettings';
import type { Recorder } from './engine/Recorder';
import type { RecorderTarget } from './engine/recorderTarget';
import type { BookState } from './engine/StoredTargets';
import type { TargetBook } from './engine/TargetBook';
import { canRecordForAthlete, isOffList } from './recordingRights';

const BookContext = createContext<TargetBook | null>(null);

/** Gives the controls below it the list of targets that they work on. */
export const TargetBookProvider = BookContext.Provider;

export const useTargetBook = (): TargetBook => useContext(BookContext)!;
/** On the recorder's own screen, not in the panes of two athletes side by side. */
export const useRecorder = (): Recorder => useTargetBook() as Recorder;

/** Draws anew only when the answer changes: controls ask for as little as they show. */
export function useBookState<Value>(read: (state: BookState) => Value): Value {
  return useZustandStore(useTargetBook().state, read);
}

export function useCurrentTarget<Value>(read: (target: RecorderTarget) => Value): Value {
  return useBookState(({ targets, currentTargetIndex }) => read(targets[currentTargetIndex]!));
}

export function useRecorderOptions<Value>(
  read: (options: ReturnType<Recorder['options']['getState']>) => Value,
): Value {
  return useZustandStore(useRecorder().options, read);
}

export function useDisplaySetting<Name extends keyof ShootingDisplaySettings>(
  name: Name,
): ShootingDisplaySettings[Name] {
  return useRecorderOptions(({ settings }) => settings[name]);
}

export function useIsOffList(): boolean {
  const athleteId = useBookState((state) => state.athleteId);
  const eventId = useBookState((state) => state.eventId);
  return useStore((records) => isOffList(records, athleteId, eventId));
}

/** Whether the user may only look. Without an athlete anybody may begin. */
export function useIsReadOnly(): boolean {
  const athleteId = useBookState((state) => state.athleteId);
  const eventId = useBookState((state) => state.eventId);
  return useStore(
    (records) => athleteId !== null && !canRecordForAthlete(records, athleteId, eventId),
  );
}
