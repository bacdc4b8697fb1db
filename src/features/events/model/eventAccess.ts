import { recordAccess } from '@/shared/recordAccess';
import type { Event } from './event';

export interface EventAccess {
  isOwner: boolean;
  /** The event, its entries, boards and start list, and sessions for whoever is entered. */
  canEdit: boolean;
}

type MaybeId = string | null | undefined;

/** What a user may do with an event; whatever they may not change, they may only look at. */
export function eventAccess(event: Event | null | undefined, userId: MaybeId): EventAccess {
  if (!event || event.is_derived) return { isOwner: false, canEdit: false };
  return recordAccess(event, userId);
}
