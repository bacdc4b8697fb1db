import type { Texts } from '../http/refusal';
import { type Access, isTrusted, type Level, publicScope } from './access';
import { type Item, type RecordKind, rootOfParent, rootTypes } from './recordKinds';
import type { StoredRecord } from './records';

/** Besides the reasons that a device is told of. */
type Refusal = string | 'ends_share' | 'ignored' | null;

/** Of the reasons below, those that the right is missing. */
export const isForbidden = (reason: string) =>
  reason.startsWith('unauthorized') || reason === 'event_readonly';

export const notAllowed: Texts = {
  en: 'You may not change this record.',
  cs: 'Tento záznam nemůžete měnit.',
  de: 'Sie dürfen diesen Eintrag nicht ändern.',
  pl: 'Nie możesz zmienić tego wpisu.',
  fr: 'Vous ne pouvez pas modifier cet élément.',
};

const ownersToDelete: ReadonlySet<string> = new Set(['athlete_availability', 'training_plan']);

type Place = Pick<StoredRecord, 'athlete_id' | 'parent_id' | 'second_parent_id' | 'scope'>;

/** Why the user may not write this record, going by the server's own rows. */
export function refusalFor(
  kind: RecordKind,
  access: Access,
  stored: StoredRecord | undefined,
  place: Place,
  isDelete = false,
): Refusal {
  if (kind.consent && !access.consents.has(kind.consent)) return 'consent_required';
  if (kind.consent === 'health_data' && access.isHealthPaused && !isDelete) {
    return 'processing_restricted';
  }
  if (stored && access.levelOn(stored) === 'paused') {
    // One's own pause stands against no delete; what an athlete withholds from her coach is out of his hands.
    if (!isDelete || access.withheld.has(stored.athlete_id ?? '')) return 'processing_restricted';
  }
  const { type } = kind;
  if (rootTypes.has(type)) {
    if (stored) return rootRefusal(type, access, stored, isDelete);
    const isGuest = type === 'athlete' && place.parent_id !== null;
    return !isGuest || access.canEdit('event', place.parent_id)
      ? null
      : 'guest_event_not_accessible';
  }
  const root = type === 'zeroing_cell' ? 'event' : rootOfParent(kind);
  if (root) {
    const id = type === 'zeroing_cell' ? place.scope.slice('event:'.length) : place.parent_id;
    if (access.canEdit(root, id)) return null;
    // Who is lent an item may hand it to an athlete of their own.
    const isHandOver = type === 'athlete_equipment' && access.level(root, id) !== undefined;
    if (isHandOver && access.canEdit('athlete', place.athlete_id)) return null;
    return isDelete ? 'ignored' : lacksRight(root, access.level(root, id) !== undefined);
  }
  const isAuthor = stored?.owner_id === access.userId;
  // All who see the template would write into one another's logs.
  if (type === 'plan_completion' && place.scope === publicScope) return 'unauthorized';
  if (place.athlete_id === null) return !stored || isAuthor ? null : 'unauthorized';
  const canWrite =
    type === 'shooting_session'
      ? access.canRecord(place.athlete_id, place.second_parent_id)
      : access.canEdit('athlete', place.athlete_id);
  if (!canWrite) return 'unauthorized_athlete';
  // Whoever sees the phases has no say in them; what he recorded himself he may take back.
  const isHers = isTrusted(access.level('athlete', place.athlete_id));
  if (kind.consent === 'cycle_data' && !isHers && !(isDelete && isAuthor)) {
    return 'unauthorized_athlete';
  }
  // Editors can't write what is hidden from them; only a diary entry may go out of their sight.
  const { scope } = type === 'diary_entry' && stored ? stored : place;
  const isInSight =
    access.scopes.has(scope) ||
    // Where the athlete has left the start list, what was recorded before a device heard of it still arrives.
    (type === 'shooting_session' &&
      (!stored ||
        isAuthor ||
        place.second_parent_id === stored.second_parent_id ||
        access.seesIn(place.second_parent_id, place.athlete_id)));
  const mayReach = isDelete && isAuthor ? access.levelOn(stored) : isInSight;
  if (!mayReach) return 'unauthorized_athlete';
  const isOwner = isOwned(access.level('athlete', place.athlete_id));
  if (stored && !isAuthor && stored.athlete_id !== place.athlete_id) {
    // To another athlete it would go from the first one as by a delete, or to where the user may delete it.
    if (ownersToDelete.has(type)) return 'unauthorized';
    const wasOwner = isOwned(access.level('athlete', stored.athlete_id));
    if (type === 'shooting_session' && isOwner && !wasOwner) return 'unauthorized';
  }
  if (isDelete && ownersToDelete.has(type) && !isAuthor) return 'unauthorized';
  if (isDelete && type === 'shooting_session' && !isAuthor && !isOwner) return 'unauthorized';
  return null;
}

/** Whoever is seen on an event's start list alone is there for what belongs to this event. */
export function seesParent(
  { type, parents }: RecordKind,
  access: Access,
  parent: StoredRecord,
  item: Item,
): boolean {
  if (parent.type !== 'athlete') return access.sees(parent);
  const isOfEvent = parents.some((other) => other.type === 'event');
  const eventId = isOfEvent && typeof item.event_id === 'string' ? item.event_id : null;
  if (access.seesIn(eventId, parent.id)) return true;
  return type === 'shooting_session' && access.canRecord(parent.id, eventId);
}

const isOwned = (level: Level | undefined) => level === 'own' || level === 'coach';

function rootRefusal(
  type: string,
  access: Access,
  { id }: StoredRecord,
  isDelete: boolean,
): Refusal {
  const level = access.level(type, id);
  if (isOwned(level)) return null;
  if (isDelete) return type === 'athlete' ? 'unauthorized_athlete' : 'ends_share';
  return access.canEdit(type, id) ? null : lacksRight(type, level !== undefined);
}

function lacksRight(type: string, isVisible: boolean): string {
  return type === 'event' && isVisible ? 'event_readonly' : `unauthorized_${type}`;
}
