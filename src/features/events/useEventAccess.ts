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
