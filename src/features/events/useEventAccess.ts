import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { Event } from './model/event';
import { type EventAccess, eventAccess } from './model/eventAccess';

/** What the signed-in user may do with the event. */
export function useEventAccess(event: Event | null | undefined): EventAccess {
  return eventAccess(
    event,
    useStore((state) => state.user?.id),
  );
}

/** The same at this moment: a share may have ended while a form was open. */
export function mayEditEvent(eventId: string): boolean {
  const { events, user } = useStore.getState();
  return eventAccess(rowsBy(events, 'id', eventId)[0], user?.id).canEdit;
}
