import type { SyncReason } from '@/shared/syncConflict';
import type { Texts } from '../http/refusal';
import { type Access, isTrusted, type Level, publicScope } from './access';
import { type Item, isRootType, type RecordKind, type RootType, rootOfParent } from './recordKinds';
import type { StoredRecord } from './records';

/** Of a delete that the device takes for done: it only ended a share, or was not the user's to make. */
type QuietRefusal = 'ends_share' | 'ignored';
type Refusal = SyncReason | QuietRefusal | null;

export const notAllowed: Texts = {
  en: 'You may not change this record.',
  cs: 'Tento záznam nemůžete měnit.',
  de: 'Sie dürfen diesen Eintrag nicht ändern.',
  pl: 'Nie możesz zmienić tego wpisu.',
  fr: 'Vous ne pouvez pas modifier cet élément.',
};

const ownersToDelete: ReadonlySet<string> = new Set(['athlete_availability', 'training_plan']);

type Place = Pick<StoredRecord, 'athlete_id' | 'parent_id' | 'second_parent_id' | 'scope'>;

interface Write {
  kind: RecordKind;
  access: Access;
  stored: StoredRecord | undefined;
  place: Place;
  isDelete: boolean;
}

/** Why the user may not write this record, going by the server's own rows. */
export function refusalFor(
  kind: RecordKind,
  access: Access,
  stored: StoredRecord | undefined,
  place: Place,
): SyncReason | null;
export function refusalFor(
  kind: RecordKind,
  access: Access,
  stored: StoredRecord,
  place: Place,
  isDelete: true,
): Refusal;
export function refusalFor(
  kind: RecordKind,
  access: Access,
  stored: StoredRecord | undefined,
  place: Place,
  isDelete = false,
): Refusal {
  const write = { kind, access, stored, place, isDelete };
  const held = refusalForNow(write);
  if (held) return held;
  const { type } = kind;
  if (isRootType(type)) return refusalOfRoot(type, write);
  const root = type === 'zeroing_cell' ? 'event' : rootOfParent(kind);
  if (root) return refusalOfPart(root, write);
  // All who see the template would write into one another's logs.
  if (type === 'plan_completion' && place.scope === publicScope) return 'unauthorized';
  if (place.athlete_id === null) return !stored || isAuthor(write) ? null : 'unauthorized';
  return refusalAtAthlete(write, place.athlete_id) ?? refusalAtOthersRecord(write);
}

/** The user has not consented, or health data or a coach's access are paused. */
function refusalForNow({ kind, access, stored, isDelete }: Write): Refusal {
  if (kind.consent && !access.consents.has(kind.consent)) return 'consent_required';
  if (kind.consent === 'health_data' && access.isHealthPaused && !isDelete) {
    return 'processing_restricted';
  }
  if (!stored || access.levelOn(stored) !== 'paused') return null;
  // One's own pause stands against no delete; what an athlete withholds from her coach is out of his hands.
  const isOwnPause = !access.withheld.has(stored.athlete_id ?? '');
  return isDelete && isOwnPause ? null : 'processing_restricted';
}

function refusalOfRoot(type: RootType, { access, stored, place, isDelete }: Write): Refusal {
  if (!stored) {
    const isGuest = type === 'athlete' && place.parent_id !== null;
    const isAllowed = !isGuest || access.canEdit('event', place.parent_id);
    return isAllowed ? null : 'guest_event_not_accessible';
  }
  const level = access.level(type, stored.id);
  if (isOwned(level)) return null;
  if (isDelete) return type === 'athlete' ? 'unauthorized_athlete' : 'ends_share';
  return access.canEdit(type, stored.id) ? null : lacksRight(type, level);
}

/** What goes with an event, a team or an item. */
function refusalOfPart(root: RootType, { kind, access, place, isDelete }: Write): Refusal {
  const id = kind.type === 'zeroing_cell' ? place.scope.slice('event:'.length) : place.parent_id;
  if (access.canEdit(root, id)) return null;
  const level = access.level(root, id);
  // Who is lent an item may hand it to an athlete of their own.
  const isHandOver = kind.type === 'athlete_equipment' && level !== undefined;
  if (isHandOver && access.canEdit('athlete', place.athlete_id)) return null;
  return isDelete ? 'ignored' : lacksRight(root, level);
}

/** Whether the user may write there at all, and this kind of record. */
function refusalAtAthlete(write: Write, athleteId: string): Refusal {
  const { kind, access, stored, place, isDelete } = write;
  const canWrite =
    kind.type === 'shooting_session'
      ? access.canRecord(athleteId, place.second_parent_id)
      : access.canEdit('athlete', athleteId);
  if (!canWrite) return 'unauthorized_athlete';
  const takesBack = isDelete && isAuthor(write);
  // Whoever sees the phases has no say in them; what he recorded himself he may take back.
  const isHers = isTrusted(access.level('athlete', athleteId));
  if (kind.consent === 'cycle_data' && !isHers && !takesBack) return 'unauthorized_athlete';
  const mayReach = takesBack ? access.levelOn(stored!) : isInSight(write, athleteId);
  return mayReach ? null : 'unauthorized_athlete';
}

/** Editors can't write what is hidden from them; only a diary entry may go out of their sight. */
function isInSight(write: Write, athleteId: string): boolean {
  const { kind, access, stored, place } = write;
  const { scope } = kind.type === 'diary_entry' && stored ? stored : place;
  if (access.scopes.has(scope)) return true;
  // Where the athlete has left the start list, what was recorded before a device heard of it still arrives.
  return (
    kind.type === 'shooting_session' &&
    (!stored ||
      isAuthor(write) ||
      place.second_parent_id === stored.second_parent_id ||
      access.seesIn(place.second_parent_id, athleteId))
  );
}

/** What somebody else wrote can't be deleted by everybody who may edit it, nor moved to another athlete. */
function refusalAtOthersRecord(write: Write): Refusal {
  const { kind, access, stored, place, isDelete } = write;
  if (!stored || isAuthor(write)) return null;
  const isOwner = isOwned(access.level('athlete', place.athlete_id));
  const isShooting = kind.type === 'shooting_session';
  // To another athlete it would go from the first one as by a delete, or to where the user may delete it.
  const isMove = stored.athlete_id !== place.athlete_id;
  const wasOwner = isOwned(access.level('athlete', stored.athlete_id));
  if ((isMove || isDelete) && ownersToDelete.has(kind.type)) return 'unauthorized';
  if (isMove && isShooting && isOwner && !wasOwner) return 'unauthorized';
  return isDelete && isShooting && !isOwner ? 'unauthorized' : null;
}

const isAuthor = ({ access, stored }: Write) => stored?.owner_id === access.userId;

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

function lacksRight(type: RootType, level: Level | undefined): SyncReason {
  return type === 'event' && level ? 'event_readonly' : `unauthorized_${type}`;
}
