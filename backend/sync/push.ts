import type { Transaction } from 'kysely';
import type { SyncConflict, SyncReason } from '@/shared/syncConflict';
import type { Session } from '../accounts/sessions';
import type { Tables } from '../database/tables';
import { type Access, isTrusted } from './access';
import { applyDelete } from './applyDelete';
import { applyLost } from './applyLost';
import type { Turn } from './changeAsUser';
import { ChangeSet, type Unstamped } from './changeSet';
import { checkRecords } from './checkRecords';
import type { Clock } from './clock';
import { contentsOf, isSameContent } from './contents';
import { copyRecord } from './copyRecord';
import { findParents } from './findParents';
import { asFilledIn, joinFields } from './joinFields';
import { KeptRecords } from './keptRecords';
import type { PushContext } from './kinds/kindRules';
import { rulesOf } from './kinds/rulesOf';
import { leavingItems } from './leavingItems';
import { limitOwned, mayCopy } from './limitOwned';
import { loadAccess } from './loadAccess';
import { profilesOfSelf } from './ownProfiles';
import { placementOf } from './placement';
import { type KnownAccess, noteViewers } from './readAsUser';
import { type Item, type RecordKind, recordKinds, rootTypes } from './recordKinds';
import { recordKey, type StoredRecord } from './records';
import { refusalFor } from './rights';
import { shownTo, standIns } from './shownContents';
import { Touches } from './touches';
import { editOfFirst, givesWay, isTakenIn } from './twins';

export interface PushRequest {
  requestId: string;
  lastSyncedAt: string | null;
  /** By the names of the lists. */
  changes: ReadonlyMap<string, readonly Item[]>;
}

/** Why a change was not taken, or not all of it. */
export type Refusal = Pick<SyncConflict, 'reason'> & { fields?: readonly string[] };

interface Edit {
  joined: Item;
  /** Fields that the user has to decide about. */
  contested: readonly string[];
  /** The rest is in question, too, if others have changed the record. */
  mayBeContested: boolean;
}

/** Applies a device's changes, each record by itself: a refused one holds up no other. */
export class Push implements PushContext {
  readonly conflicts: SyncConflict[] = [];
  /** Records whose present state the device must get, whatever its cursor says. */
  readonly shown = new Set<string>();
  /** Records that became just what the device sent. */
  readonly takenOver = new Map<string, StoredRecord>();

  /** Scopes that the user has left: others there may have seen athletes or items only through the user. */
  readonly left: string[] = [];

  /** The user knows what others have changed, and wants this all the same. */
  private hasDecided = false;

  private constructor(
    readonly transaction: Transaction<Tables>,
    readonly session: Session,
    private readonly request: PushRequest,
    readonly clock: Clock,
    readonly access: Access,
    readonly records: ChangeSet,
    readonly touches: Touches,
    readonly kept: KeptRecords,
    /** The athletes who are the user. */
    private readonly ownIds: ReadonlySet<string>,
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
      }
    }
    await records.load(ids);
    await records.load(movedTo(request.changes, records, ids));
    checkRecords(request.changes, records);
    await limitOwned(transaction, session.userId, request.changes, records);
    await touches.load(ids);
    const kept = new KeptRecords(transaction, session.deviceId, clock);
    await kept.load(request.lastSyncedAt);
    const own = await profilesOfSelf(transaction, session.userId).execute();
    const push = new Push(
      transaction,
      session,
      request,
      clock,
      access,
      records,
      touches,
      kept,
      new Set(own.map(({ id }) => id)),
    );
    for (const kind of recordKinds) {
      const items = request.changes.get(kind.list) ?? [];
      if (items.length > 0) await rulesOf(kind).prepare?.(push, items);
    }
    return push;
  }

  async applyChanges(): Promise<void> {
    const last: [RecordKind, Item][] = [];
    const leaving: [RecordKind, Item][] = [];
    const isLeaving = leavingItems(this.request.changes, this.records);
    for (const kind of recordKinds) {
      for (const sent of this.request.changes.get(kind.list) ?? []) {
        if (isLeaving(kind, sent)) leaving.push([kind, sent]);
        else if (rulesOf(kind).comesLast?.(this, sent)) last.push([kind, sent]);
        else await this.applyChange(kind, sent);
      }
    }
    for (const [kind, sent] of [...last, ...leaving]) await this.applyChange(kind, sent);
  }

  /** Anybody can name an athlete's cycle settings: no answer may tell others whether there are any. */
  find({ type, hasAthletesId }: RecordKind, id: string): StoredRecord | undefined {
    const stored = this.records.find(type, id);
    if (!stored || !hasAthletesId || this.access.levelOn(stored)) return stored;
    return isTrusted(this.access.level('athlete', id)) ? stored : undefined;
  }

  private async applyChange(kind: RecordKind, sent: Item): Promise<void> {
    if (this.touches.isApplied(kind.type, sent.id)) return this.tellPresent(kind, sent);
    const edit = await editOfFirst(this, kind, sent);
    const { is_sent_again: isSentAgain, ...item } = edit;
    const { revision = 0 } = item;
    const isLost = revision > (this.find(kind, item.id)?.revision ?? 0);
    const refusal =
      !item.deleted && (isLost || isSentAgain)
        ? await applyLost(this, kind, item, revision, isSentAgain)
        : await this.apply(kind, item);
    if (refusal) this.refuse(kind, item, refusal, sent.id);
    const isTaken = !refusal && !this.shown.has(recordKey(kind.type, item.id));
    const presentOf = (id: string) => this.records.find(kind.type, id)?.revision ?? 0;
    this.touches.add(kind.type, item.id, isTaken ? null : presentOf(item.id));
    if (edit.id !== sent.id) {
      this.touches.add(kind.type, sent.id, refusal ? presentOf(sent.id) : null);
    } else if (isTaken && !isSentAgain) this.noteTakenOver(kind, sent);
    if (isTaken) this.tellPresent(kind, sent);
  }

  /**
   * An earlier request brought it, and the device passed over the answer since the edit still waited for its own. What
   * the server had lost may have waited for days, and the device have lost the event of a shooting meanwhile.
   */
  private tellPresent({ type }: RecordKind, { id, revision, is_sent_again }: Item): void {
    const present = this.records.find(type, id)?.revision ?? 0;
    const isPassedOver =
      revision !== undefined && present > revision && present !== this.clock.revision;
    if (is_sent_again || isPassedOver) this.shown.add(recordKey(type, id));
  }

  private noteTakenOver({ type, isLong }: RecordKind, sent: Item): void {
    // Of the short lists some rows hold more than the device sent.
    const record = isLong && this.records.find(type, sent.id);
    if (!record || record.deleted_at || !isSameContent(contentsOf(sent), record.data)) return;
    this.takenOver.set(recordKey(type, record.id), record);
  }

  /** What the user may see and do, unless these changes have changed it. */
  get lastingAccess(): KnownAccess | undefined {
    const { access, clock, records } = this;
    const isLasting = records.changesContentsAlone && this.left.length === 0;
    return isLasting ? { access, revision: clock.revision } : undefined;
  }

  async save(): Promise<void> {
    for (const [key, record] of this.takenOver) {
      // What came behind it in the request may have changed it.
      if (this.records.find(record.type, record.id) !== record) this.takenOver.delete(key);
    }
    await this.records.save();
    await noteViewers(this, this.left);
    await this.touches.save();
    await this.kept.save();
  }

  /**
   * The user has decided against the others' changes. Without an item in the request only the stamp
   * says so. Gives the reason if the item can't be taken.
   */
  async overrule(kind: RecordKind, id: string, keepsBoth: boolean): Promise<SyncReason | null> {
    if (this.touches.isApplied(kind.type, id)) return null;
    const item = this.request.changes.get(kind.list)?.[0];
    // A copy would lack all that belongs to the record. Older apps ask for it: told this, they take ours over, or ask again.
    if (keepsBoth && item?.deleted) return 'unauthorized';
    const stored = this.find(kind, id);
    const refusal = stored && refusalFor(kind, this.access, stored, stored);
    if (refusal) return refusal;
    // Something newer than what the user decided on: it has to be shown first.
    const seen = this.touches.refusedAt(kind.type, id);
    if (stored && seen !== null && stored.revision > seen) return 'modified_on_server';
    const isCopied = keepsBoth && stored && !stored.deleted_at && !kind.isOneOnly;
    if (isCopied && !this.isClosed(kind, stored)) {
      if (!(await mayCopy(this.transaction, this.session.userId, stored))) return 'unauthorized';
      await copyRecord(this, kind, stored);
    }
    this.hasDecided = true;
    // About single fields: others that the device edits are still held against the others' changes.
    if (stored && !item?.former) this.records.overrule(kind.type, id);
    this.touches.add(kind.type, id);
    return (item && (await this.apply(kind, item))?.reason) ?? null;
  }

  async apply(kind: RecordKind, sent: Item): Promise<Refusal | null> {
    if (sent.deleted) return applyDelete(this, kind, sent);
    const { former, ...item } = sent;
    const stored = this.find(kind, item.id);
    if (stored && rulesOf(kind).yields?.(item, stored.data)) {
      if (stored.deleted_at || this.wasChangedElsewhere(stored, item)) {
        // The device gets what became of it.
        this.shown.add(recordKey(kind.type, item.id));
        return null;
      }
    }
    if (
      stored?.deleted_at &&
      former &&
      Object.keys(former).every((field) => isDerived(kind, field))
    ) {
      this.shown.add(recordKey(kind.type, item.id));
      return null;
    }
    if (stored?.deleted_at && rulesOf(kind).beginsAnew?.(item) === false) {
      this.shown.add(recordKey(kind.type, item.id));
      return null;
    }
    const twin = stored ? undefined : await rulesOf(kind).takeTwinIn?.(this, item, former);
    if (twin) {
      sent.former = { ...asFilledIn(item), ...former };
      return this.applyEdit(kind, this.joinEdit(kind, twin, { ...item, revision: 0 }, sent.former));
    }
    // What was shot for a deleted session goes on in a new one.
    if (!stored || stored.deleted_at) return this.applyUpsert(kind, item);
    if (kind.openFields) return this.applyAroundOthers(kind, item, stored, former);
    return this.applyEdit(kind, former ? this.joinEdit(kind, stored, item, former) : asWhole(item));
  }

  /** Takes all but the fields that others have changed as well: those are for the user to decide. */
  private async applyEdit(
    kind: RecordKind,
    { joined, contested, mayBeContested }: Edit,
  ): Promise<Refusal | null> {
    const refusal = await this.applyUpsert(kind, joined, mayBeContested);
    if (refusal || contested.length === 0) return refusal;
    // Nobody can decide about a record that has gone out of their sight: the others' values stand.
    const present = this.records.find(kind.type, joined.id)!;
    if (this.access.levelOn(present) === undefined) return null;
    return { reason: 'modified_on_server', fields: contested };
  }

  /** The record with what the device has changed in it; of rows inside the record each counts by itself. */
  private joinEdit(
    kind: RecordKind,
    stored: StoredRecord,
    item: Item,
    { shots = [], weeks = [], ...former }: Record<string, unknown[]>,
  ): Edit {
    // What the user may not change is contested by nobody.
    this.restoreFields(kind, item, stored);
    // The later one of these stands.
    for (const field of kind.openFields ?? []) delete former[field];
    const derived = valuesOf(
      Object.keys(former).filter((field) => isDerived(kind, field)),
      item,
    );
    for (const field of Object.keys(derived)) delete former[field];
    const isNews = (wasHidden: boolean) =>
      this.wasChangedElsewhere(stored, wasHidden ? { ...item, revision: 0 } : item);
    const { joined, contested } = joinFields(kind, stored.data, item, former, isNews);
    Object.assign(joined, derived);
    const rows = { shots, weeks };
    const open = rulesOf(kind).joinRows?.(joined, item, stored.data, rows, () => isNews(false));
    return { joined, contested: [...contested, ...(open ?? [])], mayBeContested: false };
  }

  private restoreFields(kind: RecordKind, item: Item, stored: StoredRecord | undefined): void {
    if (stored) {
      const hidden = Object.keys(standIns(this.access, stored, stored.data));
      Object.assign(item, valuesOf(hidden, stored.data));
    }
    rulesOf(kind).restoreFields?.(this, item, stored);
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
  ): Promise<Refusal | null> {
    const isChanged = (field: string) => field in item && (!former || field in former);
    const changed = openValues(kind, item, isChanged);
    const open = { ...openValues(kind, stored.data), ...changed };
    const isClosed = this.isClosed(kind, stored);
    if (isClosed) {
      const reason = refusalFor(kind, this.access, stored, stored);
      if (reason) return { reason };
    } else {
      // Older apps name open fields alone: what else they send counts as a whole.
      const isJoined = former && Object.keys(former).some((field) => !isOpen(kind, field));
      const { joined, ...edit } = isJoined
        ? this.joinEdit(kind, stored, item, former)
        : asWhole(item);
      const refusal = await this.applyEdit(kind, { ...edit, joined: { ...joined, ...open } });
      if (refusal) return refusal;
    }
    const present = this.records.find(kind.type, item.id)!;
    const hasNews = isClosed && !isSameContent(open, openValues(kind, stored.data));
    const news = hasNews && { ...open, updated_at: this.clock.time };
    // The device needs the whole record: it may have passed over what others changed.
    this.records.sendAgain({ ...present, data: { ...present.data, ...news } });
    return isClosed && this.isEditOfFormerOwner(kind, item, stored, former)
      ? { reason: 'unauthorized' }
      : null;
  }

  /** Written before the device heard that the record has a new owner: it keeps what nobody takes. */
  private isEditOfFormerOwner(
    kind: RecordKind,
    item: Item,
    { data }: StoredRecord,
    former: Item['former'],
  ): boolean {
    if (item.user_id !== this.session.userId) return false;
    const written = former
      ? Object.keys(former).filter((field) => former[field]!.length > 0)
      : Object.keys(contentsOf(item)).filter((field) => !isSameContent(item[field], data[field]));
    return written.some((field) => !isOpen(kind, field));
  }

  /** The device knows the record as `id`. */
  private refuse(kind: RecordKind, item: Item, { reason, fields }: Refusal, id: string): void {
    const stored = this.find(kind, item.id);
    const server = stored && this.access.sees(stored) ? stored : undefined;
    this.conflicts.push({
      type: kind.type,
      id,
      reason,
      ...(reason === 'consent_required' && { consent_type: kind.consent }),
      ...(fields && { fields: [...fields] }),
      local: fields ? { ...item, former: pick(item.former!, fields) } : item,
      ...(server && { server: answeredData(server, shownTo(this.access, server, server.data)) }),
    });
    // It would come back and back again: devices hold their cursor for what they were refused.
    if (reason !== 'consent_required') this.shown.add(recordKey(kind.type, item.id));
  }

  async applyUpsert(kind: RecordKind, item: Item, mayBeContested = true): Promise<Refusal | null> {
    const rules = rulesOf(kind);
    const known = this.records.find(kind.type, item.id);
    const stored = known?.deleted_at && rules.beginsAnew ? undefined : known;
    if (stored?.deleted_at) return this.goOnElsewhere(kind, item, stored);
    this.restoreFields(kind, item, stored);
    const parents = findParents(this, kind, item, stored);
    if (typeof parents === 'string') return { reason: parents };

    const owner_id = this.ownerOf(kind, stored);
    const placement = placementOf(kind, item, owner_id, parents, stored);
    // Both where the record is and where the item would put it.
    const reason =
      (stored && refusalFor(kind, this.access, stored, stored)) ||
      refusalFor(kind, this.access, stored, placement) ||
      rules.refusal?.(parents);
    if (reason) return { reason };
    const isTaken = !kind.hasAthletesId && this.records.isTaken(item.id, this.session.userId);
    if (!known && isTaken) return { reason: 'unauthorized' };
    const data = this.newData(kind, item, stored);
    if (stored?.scope === placement.scope && this.isUnchanged(kind, stored, data)) return null;
    if (stored && mayBeContested && this.wasChangedElsewhere(stored, item)) {
      if (!rules.joinEdits?.(data, item, stored)) return { reason: 'modified_on_server' };
    }
    const { type } = kind;
    const record: Unstamped = {
      type,
      id: item.id,
      owner_id,
      ...placement,
      deleted_at: null,
      person_id: this.personOf(kind, placement.athlete_id, data, stored),
      data,
    };
    if (!stored && (await isTakenIn(this, kind, record))) return null;
    const isSameThing = kind.isOneADay ? () => true : record.lookup && rules.isSameThing;
    if (isSameThing && (await givesWay(this, record, isSameThing))) {
      record.deleted_at = this.clock.time;
    }
    const saved = this.records.put(record);
    // Of another one in whose place it comes.
    if (record.data !== data) this.records.noteUnseen(saved);
    if (stored && stored.owner_id !== owner_id) this.records.noteLoss(stored);
    if (stored && stored.scope !== saved.scope) await this.records.move(stored, saved);
    if (!stored && rootTypes.has(type)) this.access.grant(saved.scope, 'own');
    if (!stored) this.bringBackOwn(saved.athlete_id);
    await rules.follow?.(this, saved, stored);
    return null;
  }

  /** An empty profile of the user's was set aside for the one that a coach keeps: this was still on its way to it. */
  private bringBackOwn(athleteId: string | null): void {
    const athlete = this.records.find('athlete', athleteId);
    const isOwn = athlete?.owner_id === this.session.userId && this.ownIds.has(athlete.id);
    // Without a coach the user has archived it.
    const isCoached = this.ownIds.size > 1;
    if (!isOwn || !isCoached || !athlete.data.archived_at) return;
    this.records.put({ ...athlete, data: { ...athlete.data, archived_at: null } });
  }

  /** Or changed in fields alone over which no edit of the rest writes: then the record keeps its revision. */
  private isUnchanged(kind: RecordKind, stored: StoredRecord, data: StoredRecord['data']): boolean {
    const fields = [...(kind.openFields ?? []), ...(kind.derivedFields ?? [])];
    const apart = valuesOf(fields, stored.data);
    if (!isSameContent({ ...data, ...apart }, stored.data)) return false;
    const isAnyChanged = !isSameContent(valuesOf(fields, data), apart);
    if (isAnyChanged) this.records.sendAgain({ ...stored, data });
    return true;
  }

  private async goOnElsewhere(
    kind: RecordKind,
    item: Item,
    deleted: StoredRecord,
  ): Promise<Refusal | null> {
    const next = await rulesOf(kind).goOnElsewhere?.(this, item, deleted);
    if (!next) return { reason: 'deleted' };
    const refusal = await this.applyUpsert(kind, next);
    const data = { ...deleted.data, continued_in: next.id };
    // Else later shots of others would be sent after those of a stranger.
    const mayWrite = !refusalFor(kind, this.access, deleted, deleted);
    if (!refusal && mayWrite) this.records.put({ ...deleted, data });
    return refusal;
  }

  /** What a connected athlete changes in the coach's records of her health is hers from then on. */
  ownerOf({ consent }: RecordKind, stored: StoredRecord | undefined): string {
    const { userId } = this.session;
    if (!stored) return userId;
    const isOwnHealth = consent && this.access.level('athlete', stored.athlete_id) === 'self';
    return isOwnHealth ? userId : stored.owner_id;
  }

  /** Who records or corrects something of themselves may take it back, wherever it lies by then. */
  private personOf(
    { type, consent }: RecordKind,
    athleteId: string | null,
    data: StoredRecord['data'],
    stored: StoredRecord | undefined,
  ): string | null {
    const { userId } = this.session;
    const known = stored?.person_id ?? null;
    if (type === 'athlete') {
      if ((data.weight ?? null) === (stored?.data.weight ?? null)) return known;
      return this.ownIds.has(stored?.id ?? '') ? userId : null;
    }
    if (!consent) return null;
    // Phones import the values of their own user alone.
    const isImported = !stored && Boolean(data.health_source_id);
    return isImported || this.ownIds.has(athleteId ?? '') ? userId : known;
  }

  /** By a change that this device had not seen when it made its own. */
  wasChangedElsewhere(stored: StoredRecord, { revision }: Item): boolean {
    if (this.hasDecided) return false;
    const isOwn = stored.device_id === this.session.deviceId;
    if (typeof revision === 'number') {
      return (isOwn ? stored.others_revision : stored.revision) > revision;
    }
    const { lastSyncedAt } = this.request;
    const isNew = lastSyncedAt === null || stored.changed_at > lastSyncedAt;
    return isNew && (!isOwn || stored.others_revision > 0);
  }

  private newData(kind: RecordKind, item: Item, stored: StoredRecord | undefined) {
    const data = contentsOf(item);
    rulesOf(kind).fillData?.(this, data, item, stored);
    // Devices lay what they get over what they have: a field that was emptied has to say so.
    for (const field of Object.keys(stored?.data ?? {})) data[field] ??= null;
    data.created_at = stored?.data.created_at ?? data.created_at ?? this.clock.time;
    // Devices tell simultaneous edits by this time, and not all of their edits set it.
    if (!data.updated_at || data.updated_at === stored?.data.updated_at) {
      data.updated_at = this.clock.time;
    }
    return data;
  }
}

/** Parents that the device can't name yet: others have given them the records that it has edited. */
const movedTo = (changes: PushRequest['changes'], records: ChangeSet, named: ReadonlySet<string>) =>
  recordKinds
    .flatMap(({ list, type }) => (changes.get(list) ?? []).map(({ id }) => records.find(type, id)))
    .flatMap((stored) => [stored?.parent_id ?? [], stored?.second_parent_id ?? []].flat())
    .filter((id) => !named.has(id));

const asWhole = (joined: Item): Edit => ({ joined, contested: [], mayBeContested: true });

const isDerived = ({ derivedFields = [] }: RecordKind, field: string) =>
  derivedFields.includes(field);

const isOpen = ({ openFields = [] }: RecordKind, field: string) => openFields.includes(field);

/** Those that may be changed in somebody else's record. */
function openValues(
  { openFields = [] }: RecordKind,
  values: Record<string, unknown>,
  isWanted: (field: string) => boolean = () => true,
): Record<string, unknown> {
  return valuesOf(openFields.filter(isWanted), values);
}

const valuesOf = (fields: readonly string[], values: Record<string, unknown>) =>
  Object.fromEntries(fields.map((field) => [field, values[field]]));

const pick = <Value>(values: Record<string, Value>, fields: readonly string[]) =>
  Object.fromEntries(Object.entries(values).filter(([field]) => fields.includes(field)));

/** A record as a conflict shows it. */
function answeredData(
  { id, revision, changed_at, deleted_at }: StoredRecord,
  data: StoredRecord['data'],
) {
  return { id, ...data, revision, synced_at: changed_at, ...(deleted_at && { deleted_at }) };
}
