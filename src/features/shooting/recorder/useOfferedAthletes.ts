import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { offeredAthletes } from './recordingRights';
import { useBookState } from './useRecorder';

/** Whom the user may record for, here and now. */
export function useOfferedAthletes(): Athlete[] {
  const eventId = useBookState((state) => state.eventId);
  return useStore(useShallow((records) => offeredAthletes(records, eventId)));
}
