import { randomUUID } from 'node:crypto';
import type { Transaction } from 'kysely';
import type { SyncConflict } from '@/app/shared/syncConflict';
import type { Session } from '../accounts/sessions';
import type { Tables } from '../database/tables';
import { type Access, rootScope } from './access';
import type { Turn } from './changeAsUser';
import { ChangeSet, type Unstamped } from './changeSet';
import type { Clock } from './clock';
import { contentsOf, isSameContent } from './contents';
import { leaveAthlete } from './handOver';
import { fillEmptyFields, joinFields } from './joinFields';
import { joinLogs } from './joinLogs';
import { KeptRecords } from './keptRecords';
import { loadAccess, loadEntrants, membersOf } from './loadAccess';
import {
  copyWithNewIds,
  joinShots,
  liveSessionIds,
  mergeShots,
  mergeWeeks,
  newShots,
  onlyAddsShots,
  removedShots,
  withSession,
} from './nestedRows';
import { placementOf } from './placement';
import {
  type Item,
  kindOfType,
  type Parent,
  type RecordKind,
  recordKinds,
  rootTypes,
} from './recordKinds';
import { recordKey, type StoredRecord } from './records';
import { refusalFor } from './rights';
import { isAbsence, shownTo } from './shownContents';
import { Touches } from './touches';

export interface PushRequest {
  requestId: string;
  lastSyncedAt: string | null;
  /** By the names of the lists. */
  changes: ReadonlyMap<string, readonly Item[]>;
}

/** Applies a device's changes, each record by itself: a refused one holds up no other. */
export class Push {
  readonly conflicts: SyncConflict[] = [];
  /** Records whose present state the device must get, whatever its cursor says. */
  readonly shown = new Set<string>();

  private constructor(
    private readonly transaction: Transaction<Tables>,
    private readonly session: Session,
    private readonly request: PushRequest,
    readonly clock: Clock,
    readonly access: Access,
    private readonly records: ChangeSet,
    readonly touches: Touches,
    private readonly kept: KeptRecords,
  ) {}

  static async begin(
    { transaction, clock, session }: Turn,
    request: PushRequest,
    furtherIds: readonly string[] = [],
  ): Promise<Push> {
    const access = await loadAccess(transaction, session.userId);
    const records = new ChangeSet(transaction, clock, session.deviceId);
    const touches = new Touches(transaction, session.deviceId, request.requestId);
    const ids = new Set([session.userId, ...furtherIds]);
    for (const { list, parents } of recordKinds) {
      for (const item of request.changes.get(list) ?? []) {
        for (const field of ['id', ...parents.map((parent) => parent.field)]) {
          if (typeof item[field] === 'string') ids.add(item[field]);
        }
        if (list === 'training_plans') for (const id of liveSessionIds(item)) ids.add(id);
      }
    }
    await records.load(ids);
    const sessions = request.changes.get('shooting_sessions') ?? [];
    const events = sessions.flatMap(({ id, event_id }) => [
      event_id,
      records.find('shooting_session', id)?.second_parent_id,
    ]);
    await loadEntrants(transaction, access, new Set(events));
    await touches.load(ids);
    const kept = new KeptRecords(transaction, session.deviceId, clock);
    await kept.load(request.lastSyncedAt);
    return new Push(transaction, session, request, clock, access, records, touches, kept);
  }

  async applyChanges(): Promise<void> {
    const last: [RecordKind, Item][] = [];
    for (const kind of recordKinds) {
      for (const sent of this.request.changes.get(kind.list) ?? []) {
        if (this.leavesSight(kind, sent)) last.push([kind, sent]);
        else await this.applyChange(kind, sent);
      }
    }
    for (const [kind, sent] of last) await this.applyChange(kind, sent);
  }

  /** An entry that its editor makes private to somebody else: what belongs to it comes first. */
  private leavesSight({ type }: RecordKind, { id, visibility }: Item): boolean {
    if (type !== 'diary_entry' || visibility !== 'private') return false;
    const stored = this.records.find(type, id);
    return stored !== undefined && stored.owner_id !== this.session.userId;
  }

  private async applyChange(kind: RecordKind, sent: Item): Promise<void> {
    if (this.touches.isApplied(kind.type, sent.id)) return;
    const item = await this.forFirst(kind, sent);
    const reason = await this.apply(kind, item);
    if (reason) this.refuse(kind, item, reason);
    const isTaken = !reason && !this.shown.has(recordKey(kind.type, item.id));
    const present = this.records.find(kind.type, item.id)?.revision ?? 0;
    this.touches.add(kind.type, item.id, isTaken ? null : present);
    if (item !== sent) this.touches.add(kind.type, sent.id);
  }

  /** An edit of a record that another one has taken in belongs to that one. */
  private async forFirst({ type }: RecordKind, sent: Item): Promise<Item> {
    let first = this.records.find(type, sent.id);
    while (typeof first?.data.taken_in_by === 'string') {
      const id = first.data.taken_in_by;
      if (!this.records.find(type, id)) await this.records.load([id]);
      first = this.records.find(type, id);
    }
    if (!first || first.id === sent.id || first.deleted_at || sent.deleted) return sent;
    const { id, revision } = first;
    // The device has not seen anything of it.
    if (sent.former) return { ...sent, id, revision: 0 };
    return { ...joinTwins(type, first.data, sent), id, revision };
  }

  async save(): Promise<void> {
    await this.records.save();
    await this.touches.save();
    await this.kept.save();
  }

  /**
   * The user has decided against the others' changes. Without an item in the request only the stamp
   * says so. Gives the reason if the item can't be taken.
   */
  async overrule(kind: RecordKind, id: string, keepsBoth: boolean): Promise<string | null> {
    if (this.touches.isApplied(kind.type, id)) return null;
    const stored = this.records.find(kind.type, id);
    const refusal = stored && refusalFor(kind, this.access, stored, stored);
    if (refusal) return refusal;
    // Something newer than what the user decided on: it has to be shown first.
    const seen = this.touches.refusedAt(kind.type, id);
    if (stored && seen !== null && stored.revision > seen) return 'modified_on_server';
    const isCopied = keepsBoth && stored && !stored.deleted_at && !kind.isOneOnly;
    if (isCopied && !this.isClosed(kind, stored)) await this.copy(kind, stored);
    this.records.overrule(kind.type, id);
    this.touches.add(kind.type, id);
    const item = this.request.changes.get(kind.list)?.[0];
    return item ? this.apply(kind, item) : null;
  }

  private async copy(kind: RecordKind, stored: StoredRecord): Promise<void> {
    const id = randomUUID();
    const data = copyWithNewIds(stored.data, { [stored.id]: id });
    const scope =
      stored.scope === rootScope(kind.type, stored.id) ? rootScope(kind.type, id) : stored.scope;
    const copy = this.records.put({ ...stored, id, scope, data });
    if (kind.type === 'training_plan') await this.putPlannedSessions(copy);
  }

  /** Gives the reason if the change can't be taken. */
  private apply(kind: RecordKind, { former, ...item }: Item): Promise<string | null> {
    if (item.deleted) return this.applyDelete(kind, item);
    const stored = this.records.find(kind.type, item.id);
    if (stored && !stored.deleted_at && kind.openFields) {
      return this.applyAroundOthers(kind, item, stored, former);
    }
    if (!stored || !former) return this.applyUpsert(kind, item);
    const { joined, isContested } = joinFields(stored.data, item, former);
    return this.applyUpsert(kind, joined, isContested);
  }

  /** Only its open fields are for this user. */
  private isClosed({ openFields }: RecordKind, { owner_id }: StoredRecord): boolean {
    return openFields !== undefined && owner_id !== this.session.userId;
  }

  /**
   * Devices send whole records, also with values that they never changed: of the open fields those count
   * that the change names, and of somebody else's record nothing else does.
   */
  private async applyAroundOthers(
    kind: RecordKind,
    item: Item,
    stored: StoredRecord,
    former: Item['former'],
  ): Promise<string | null> {
    const isChanged = (field: string) => field in item && (!former || field in former);
    const changed = openValues(kind, item, isChanged);
    const open = { ...openValues(kind, stored.data), ...changed };
    const isClosed = this.isClosed(kind, stored);
    const reason = isClosed
      ? refusalFor(kind, this.access, stored, stored)
      : await this.applyUpsert(kind, { ...item, ...open });
    if (reason) return reason;
    const present = this.records.find(kind.type, item.id)!;
    const hasNews = isClosed && !isSameContent(open, openValues(kind, stored.data));
    const news = hasNews && { ...open, updated_at: this.clock.time };
    // The device needs the whole record: it may have passed over what others changed.
    this.records.sendAgain({ ...present, data: { ...present.data, ...news } });
    return null;
  }

  private refuse(kind: RecordKind, item: Item, reason: string): void {
    const stored = this.records.find(kind.type, item.id);
    const server = stored && this.access.sees(stored) ? stored : undefined;
    this.conflicts.push({
      type: kind.type,
      id: item.id,
      reason,
      ...(reason === 'consent_required' && { consent_type: kind.consent }),
      local: item,
      ...(server && { server: answeredData(server, shownTo(this.access, server, server.data)) }),
    });
    // It would come back and back again: devices hold their cursor for what they were refused.
    if (reason !== 'consent_required') this.shown.add(recordKey(kind.type, item.id));
  }

  private async applyUpsert(
    kind: RecordKind,
    item: Item,
    isContested = true,
  ): Promise<string | null> {
    const stored = this.records.find(kind.type, item.id);
    if (stored?.deleted_at) return this.goOnElsewhere(kind, item, stored);
    if (kind.type === 'athlete' && stored) this.keepAthletesFields(item, stored);
    // Else anybody could write to everybody's devices.
    if (kind.type === 'training_plan') item.is_public = stored?.data.is_public ?? false;
    // Whoever gave no consent sends no weight; the known one may be another person's.
    if (kind.type === 'athlete' && !this.access.consents.has('health_data')) {
      item.weight = stored?.data.weight ?? null;
    }
    const parents = kind.parents.map((parent) => this.findParent(kind, parent, item, stored));
    const missing = kind.parents.find((_, index) => parents[index] === 'missing');
    if (missing) return missing.reason;

    const found = parents as (StoredRecord | undefined)[];
    const owner_id = this.ownerOf(kind, stored);
    const placement = placementOf(kind, item, owner_id, found);
    if (kind.type === 'athlete' && stored?.second_parent_id) {
      // A former guest's event.
      placement.parent_id = stored.parent_id;
      placement.second_parent_id = stored.second_parent_id;
    }
    // Both where the record is and where the item would put it.
    const refusal =
      (stored && refusalFor(kind, this.access, stored, stored)) ||
      refusalFor(kind, this.access, stored, placement);
    if (refusal) return refusal;
    if (kind.type === 'female_cycle' && found[0]?.data.gender !== 'female') return 'invalid_gender';

    // Devices send whole rows, and one that hides the reason would wipe it out.
    const hidesReason = stored && isAbsence(stored) && item.state === 'unavailable';
    const written = hidesReason ? { ...item, ...stored.data, ends_on: item.ends_on } : item;
    const data = this.newData(kind, written, stored);
    if (stored && stored.scope === placement.scope) {
      if (isSameContent(data, stored.data)) return null;
      // No edit of the rest writes over a change of these alone: the record keeps its revision.
      const hasOnlyOpen =
        kind.openFields &&
        isSameContent({ ...data, ...openValues(kind, stored.data) }, stored.data);
      if (hasOnlyOpen) {
        this.records.sendAgain({ ...stored, data });
        return null;
      }
    }
    if (stored && isContested && this.wasChangedElsewhere(stored, item)) {
      if (!isSameButForNewShots(kind, data, item, stored)) return 'modified_on_server';
      data.shots = joinShots(stored.data, item.shots);
      data.removed_shots = stored.data.removed_shots;
    }
    const { type } = kind;
    const record: Unstamped = { type, id: item.id, owner_id, ...placement, deleted_at: null, data };
    if (!stored && (await this.isTakenIn(kind, record, item.updated_at))) return null;
    // Two devices can also import the same workout, each under an id of its own.
    const isOnlyOne = kind.isOneADay || (type === 'diary_activity' && record.lookup);
    if (isOnlyOne && (await this.givesWay(record))) record.deleted_at = this.clock.time;
    const saved = this.records.put(record);
    if (stored && stored.owner_id !== owner_id) this.records.noteLoss(stored);
    const isElsewhere = stored && stored.scope !== saved.scope;
    if (type === 'shooting_session' && stored && stored.athlete_id !== saved.athlete_id) {
      // The diary that names it is the former athlete's.
      const children = await this.records.childrenOf([stored]);
      const links = children.filter((child) => child.type === 'diary_entry_shooting_session');
      await this.records.bury(...links);
    }
    if (isElsewhere) await this.records.move(stored, saved);
    if (type === 'diary_entry' && stored && stored.day !== saved.day)
      await this.records.moveDay(saved);
    if (type === 'fitness_metric' && stored && (isElsewhere || stored.lookup !== saved.lookup)) {
      // A grave on the day that the value left: devices get a new mean for days that changed.
      const id = randomUUID();
      const data = { ...stored.data, id };
      this.records.put({ ...stored, id, data, deleted_at: this.clock.time });
    }
    if (type === 'training_plan') await this.putPlannedSessions(saved);
    if (type === 'event_athlete') this.access.enter(saved.parent_id!, saved.athlete_id!);
    if (!stored && type === 'athlete') this.access.grantAthlete(item.id, 'own');
    else if (!stored && rootTypes.has(type)) this.access.grant(saved.scope, 'own');
    return null;
  }

  /** Shots that a deleted session never had were not deleted: they and the others go on in a new one. */
  private async goOnElsewhere(
    kind: RecordKind,
    item: Item,
    stored: StoredRecord,
  ): Promise<string | null> {
    const { data } = stored;
    const isErased = !Array.isArray(data.shots);
    if (kind.type !== 'shooting_session' || isErased || newShots(data, item.shots).length === 0) {
      return 'deleted';
    }
    // The device may send more of them before it has heard of the new session.
    const id = typeof data.continued_in === 'string' ? data.continued_in : randomUUID();
    if (!this.records.find(kind.type, id)) await this.records.load([id]);
    const next = this.records.find(kind.type, id);
    const shots = withSession(next ? joinShots(next.data, item.shots) : item.shots, id);
    const reason = await this.applyUpsert(kind, {
      ...(next ? { ...next.data, revision: next.revision } : item),
      id,
      shots,
    });
    if (!reason) this.records.put({ ...stored, data: { ...data, continued_in: id } });
    return reason;
  }

  /** What a connected athlete changes in the coach's records of her health is hers from then on. */
  private ownerOf({ consent }: RecordKind, stored: StoredRecord | undefined): string {
    const { userId } = this.session;
    if (!stored) return userId;
    const isOwnHealth = consent && this.access.level('athlete', stored.athlete_id) === 'self';
    return isOwnHealth ? userId : stored.owner_id;
  }

  private async applyDelete(kind: RecordKind, item: Item): Promise<string | null> {
    const stored = this.records.find(kind.type, item.id);
    if (!stored || stored.deleted_at) return null;
    const refusal = this.kept.isAbove(stored)
      ? 'ignored'
      : refusalFor(kind, this.access, stored, stored, true);
    if (refusal === 'ends_share') {
      await this.applyLastEdit(kind, item);
      await this.endShare(stored);
    }
    const reason =
      refusal ?? (this.wasChangedElsewhere(stored, item) ? this.conflictOn(stored) : null);
    const hasPerson = this.access.level(stored.type, stored.id) === 'coach';
    if (!reason && hasPerson && !this.access.formerlyConnected.has(stored.id)) {
      const { transaction, clock, records, session } = this;
      await leaveAthlete(transaction, clock, records, stored.id, session.userId);
      // The device deletes all that hangs on her, too.
      this.kept.add(stored);
    } else if (!reason) await this.records.bury(stored);
    else await this.giveBack(stored);
    if (reason === 'ends_share' || reason === 'ignored') return null;
    if (reason) this.kept.add(stored);
    return reason;
  }

  /** Devices send along what the user had changed before. Whoever has left is asked no questions. */
  private async applyLastEdit(kind: RecordKind, { deleted, ...item }: Item): Promise<void> {
    const isEdited = Object.keys(contentsOf(item)).some((field) => field !== 'id');
    if (isEdited) await this.apply(kind, item);
  }

  /** Nobody is asked about a version that can't be shown for now. */
  private conflictOn(stored: StoredRecord): string {
    const isPaused = this.access.levelOn(stored) === 'paused';
    return isPaused ? 'processing_restricted' : 'modified_on_server';
  }

  /** The device dropped its copy of a record that stays. */
  private async giveBack(stored: StoredRecord): Promise<void> {
    if (stored.type === 'shooting_session' && this.access.scopes.has(stored.scope)) {
      // As long as the delete is in its queue, the device takes no session back.
      this.records.sendAgain(stored);
    }
    const dropped = await this.droppedWith(stored);
    for (const { type, id } of [stored, ...dropped]) this.shown.add(recordKey(type, id));
  }

  /** What a device drops with a record without telling, since the server would do the same. */
  private async droppedWith(stored: StoredRecord): Promise<StoredRecord[]> {
    if (stored.type !== 'athlete' && stored.type !== 'training_plan') return [];
    const children = await this.records.childrenOf([stored]);
    if (stored.type === 'training_plan') return this.records.childrenOf(children);
    return children.filter(({ type }) => type === 'athlete_availability');
  }

  /** What the user can't see is not there. */
  private findParent(
    kind: RecordKind,
    { field, type, isOptional, isOutlived }: Parent,
    item: Item,
    stored: StoredRecord | undefined,
  ): StoredRecord | undefined | 'missing' {
    const parent = this.records.find(type, item[field]);
    if (isOptional && (!item[field] || item[field] === stored?.data[field])) return parent;
    if (isOutlived && parent?.deleted_at) {
      item[field] = null;
      return undefined;
    }
    if (!parent || parent.deleted_at) return 'missing';
    const isOfEvent = kind.parents.some((other) => other.type === 'event');
    const isThere =
      type === 'athlete'
        ? this.access.seesIn(isOfEvent ? item.event_id : null, parent.id)
        : this.access.sees(parent);
    if (isThere) return parent;
    // The share has ended since: the shots are the athlete's all the same.
    if (isOutlived && kind.type === 'shooting_session') {
      item[field] = null;
      return undefined;
    }
    return 'missing';
  }

  /** By a change that this device had not seen when it made its own. */
  private wasChangedElsewhere(stored: StoredRecord, { revision }: Item): boolean {
    const isOwn = stored.device_id === this.session.deviceId;
    if (typeof revision === 'number') {
      return (isOwn ? stored.others_revision : stored.revision) > revision;
    }
    const { lastSyncedAt } = this.request;
    return !isOwn && (lastSyncedAt === null || stored.changed_at > lastSyncedAt);
  }

  private newData(kind: RecordKind, item: Item, stored: StoredRecord | undefined) {
    const data = contentsOf(item);
    if (kind.type === 'shooting_session') {
      data.shots = mergeShots(stored?.data.shots, item.shots);
      data.removed_shots = removedShots(stored?.data, item.shots);
    }
    // Devices lay what they get over what they have: a field that was emptied has to say so.
    for (const field of Object.keys(stored?.data ?? {})) data[field] ??= null;
    data.created_at = stored?.data.created_at ?? data.created_at ?? this.clock.time;
    // Devices tell simultaneous edits by this time, and not all of their edits set it.
    if (!data.updated_at || data.updated_at === stored?.data.updated_at) {
      data.updated_at = this.clock.time;
    }
    // Copies that a device sends along: their own rows decide.
    if (kind.type === 'diary_entry') data.activities = stored?.data.activities;
    if (kind.type === 'training_plan') {
      data.weeks = mergeWeeks(stored?.data.weeks, item.weeks, this.clock.time);
    }
    return data;
  }

  /** Fields that an edit can't change, or not everybody's. */
  private keepAthletesFields(item: Item, { id, data }: StoredRecord): void {
    // An edit made before a guest became a regular athlete would undo it.
    item.is_guest = data.is_guest;
    item.guest_event_id = data.guest_event_id;
    const level = this.access.level('athlete', id);
    if (level !== 'own' && level !== 'self') {
      item.health_sharing_settings = data.health_sharing_settings;
    }
    if (level !== 'own' && level !== 'coach') item.archived_at = data.archived_at;
  }

  /** Two devices can each make a night for the same day. One entered by hand beats an import. */
  private async givesWay(record: Unstamped): Promise<boolean> {
    const others = await this.records.alike(record, ['athlete_id', 'lookup']);
    const isImport = record.data.source !== 'manual';
    if (isImport && others.some(({ data }) => data.source === 'manual')) return true;
    await this.records.bury(...others);
    return false;
  }

  /**
   * Two devices can each make an athlete's entry in an event: the first one stays. Of two logs the later
   * one does.
   */
  private async isTakenIn(kind: RecordKind, record: Unstamped, madeAt: unknown): Promise<boolean> {
    if (!kind.isOneOnly || kind.isOneADay) return false;
    const [first] = await this.records.alike(record, ['parent_id', 'second_parent_id']);
    if (!first) return false;
    const isLog = kind.type === 'plan_completion';
    if (isLog && typeof madeAt === 'string' && madeAt > String(first.data.updated_at)) {
      record.data = joinLogs(record.data, first.data);
      this.giveUp(first, record.id);
      return false;
    }
    const isMember = kind.type === 'athlete_team' || kind.type === 'event_athlete';
    if (isMember && !(await this.isPassedOn(first))) {
      record.data = fillEmptyFields(record.data, first.data);
      this.giveUp(first, record.id);
      return false;
    }
    const data = joinTwins(kind.type, first.data, record.data);
    if (!isSameContent(data, first.data)) {
      // The next log is measured by when this one was made.
      const updated_at = isLog ? first.data.updated_at : this.clock.time;
      this.records.put({ ...first, data: { ...data, updated_at } });
    }
    this.giveUp(record, first.id);
    return true;
  }

  /** Not by somebody who has left the team or event meanwhile, if this user can do it instead. */
  private async isPassedOn({ type, parent_id, athlete_id }: StoredRecord): Promise<boolean> {
    if (!this.access.canEdit('athlete', athlete_id)) return true;
    const place = type === 'athlete_team' ? 'team' : 'event';
    const members = await membersOf(this.transaction, place, [parent_id!]);
    return members.some((member) => member.athlete_id === athlete_id);
  }

  private giveUp(record: Unstamped, taken_in_by: string): void {
    const data = { id: record.id, taken_in_by };
    this.records.put({ ...record, deleted_at: this.clock.time, data });
  }

  /** Each has a row of its own, so that completions find their plan and go with their session. */
  private async putPlannedSessions(plan: StoredRecord): Promise<void> {
    const live = new Set(liveSessionIds(plan.data));
    const kind = kindOfType.get('training_plan')!;
    for (const id of live) {
      const known = this.records.find('planned_session', id);
      if (known?.parent_id === plan.id && !known.deleted_at) continue;
      // It may come from another plan, but not from one that the user can't change.
      if (known && refusalFor(kind, this.access, known, known, true)) continue;
      this.records.put({ ...plan, type: 'planned_session', id, parent_id: plan.id, data: {} });
    }
    const stored = await this.records.childrenOf([plan]);
    await this.records.bury(...stored.filter(({ id }) => !live.has(id)));
  }

  private async endShare({ type, id, scope }: StoredRecord): Promise<void> {
    this.access.scopes.delete(scope);
    await this.transaction
      .deleteFrom('shares')
      .where('item_type', '=', type)
      .where('item_id', '=', id)
      .where('user_id', '=', this.session.userId)
      .execute();
  }
}

const joinTwins = (
  type: string,
  first: Item | StoredRecord['data'],
  second: StoredRecord['data'],
) => (type === 'plan_completion' ? joinLogs(first, second) : fillEmptyFields(first, second));

/** Those that may be changed in somebody else's record. */
function openValues(
  { openFields = [] }: RecordKind,
  values: Record<string, unknown>,
  isWanted: (field: string) => boolean = () => true,
): Record<string, unknown> {
  return Object.fromEntries(openFields.filter(isWanted).map((field) => [field, values[field]]));
}

/** Both sides have only added shots, if anything. */
function isSameButForNewShots(
  kind: RecordKind,
  data: Record<string, unknown>,
  item: Item,
  stored: StoredRecord,
): boolean {
  const others = { shots: null, removed_shots: null };
  return (
    kind.type === 'shooting_session' &&
    isSameContent({ ...data, ...others }, { ...stored.data, ...others }) &&
    onlyAddsShots(stored.data, item.shots)
  );
}

/** A record as a conflict shows it. */
function answeredData(
  { id, revision, changed_at, deleted_at }: StoredRecord,
  data: StoredRecord['data'],
) {
  return { id, ...data, revision, synced_at: changed_at, ...(deleted_at && { deleted_at }) };
}
