import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { listedScope, rootScope } from './access';
import { buryYears } from './buryYears';
import type { Clock } from './clock';
import { unmarkDeletedAthletes } from './ownProfiles';
import { noteViewers } from './readAsUser';
import { kindOfType, longTypes, parentTypes } from './recordKinds';
import {
  batchesOf,
  findAlike,
  findChildren,
  findPlacesOfChildren,
  findRecords,
  type Likeness,
  recordKey,
  type StoredRecord,
  saveRecords,
  staysInPlace,
  unreadData,
} from './records';

/** Whose ids are their own: those of cycle settings would tell whether an athlete has any. */
const typesWithIds = [
  ...[...kindOfType.values()].flatMap(({ type, hasAthletesId }) => (hasAthletesId ? [] : type)),
  'planned_session',
];

const typesWithChildren = new Set([...kindOfType.keys(), 'planned_session'].flatMap(parentTypes));

type Stamp = 'revision' | 'added_at' | 'changed_at' | 'device_id' | 'others_revision';
export type Unstamped = Omit<StoredRecord, Stamp>;

/** With their types: cycle settings have their athlete's id, and any caller can choose one twice. */
function parentKeys({ type, parent_id, second_parent_id, athlete_id }: StoredRecord): string[] {
  const [first = '', second = ''] = parentTypes(type);
  return [
    recordKey(first, parent_id ?? ''),
    recordKey(second, second_parent_id ?? ''),
    recordKey('athlete', athlete_id ?? ''),
  ];
}

const groupOf = (record: Pick<StoredRecord, 'type' | Likeness[number]>, likeness: Likeness) =>
  JSON.stringify([likeness, record.type, ...likeness.map((column) => record[column])]);

function outlivedLink({ type, second_parent_id }: StoredRecord, gone: ReadonlySet<string>) {
  const link = kindOfType.get(type)?.parents[1];
  return link?.isOutlived && gone.has(recordKey(link.type, second_parent_id ?? '')) ? link : null;
}

/** The records that one request reads and changes; `save` writes them together. */
export class ChangeSet {
  private readonly known = new Map<string, StoredRecord>();
  /** As they lie in the database. */
  private readonly stored = new Map<string, StoredRecord>();
  private readonly changed = new Map<string, StoredRecord>();
  private readonly moves: { id: string; type: string; scope: string }[] = [];
  /** What `alike` was asked for, by `groupOf`: the live records that `keep` has kept up to date since. */
  private readonly groups = new Map<string, Map<string, StoredRecord>>();
  private readonly likenesses = new Map<string, Likeness>();

  constructor(
    readonly transaction: Transaction<Tables>,
    readonly clock: Clock,
    private readonly deviceId: string,
  ) {}

  async load(ids: Iterable<string>): Promise<void> {
    for (const record of await findRecords(this.transaction, ids)) this.note(record);
  }

  private note(record: StoredRecord): void {
    const key = recordKey(record.type, record.id);
    // The database doesn't know yet what this request has made of it.
    if (this.changed.has(key)) return;
    this.known.set(key, record);
    this.stored.set(key, record);
  }

  find(type: string, id: unknown): StoredRecord | undefined {
    return typeof id === 'string' ? this.known.get(recordKey(type, id)) : undefined;
  }

  /** By a record of somebody else, of whatever type. */
  isTaken(id: string, userId: string): boolean {
    return typesWithIds.some((type) => (this.find(type, id)?.owner_id ?? userId) !== userId);
  }

  put(record: Unstamped): StoredRecord {
    const key = recordKey(record.type, record.id);
    const before = this.known.get(key);
    const isOwn = before?.device_id === this.deviceId;
    const stamped: StoredRecord = {
      ...record,
      revision: this.clock.revision,
      added_at: before ? before.added_at : this.clock.time,
      changed_at: this.clock.time,
      device_id: this.deviceId,
      others_revision: (isOwn ? before.others_revision : before?.revision) ?? 0,
    };
    this.keep(key, stamped);
    if (before?.type === 'shooting_session') this.noteLeftEvent(before, stamped);
    return stamped;
  }

  /** What was just written is the state that had this revision before the server lost it. */
  dateBack(type: string, id: string, revision: number): void {
    const record = this.find(type, id);
    // With what it took in from another one it is new to everybody.
    const isNew = record?.others_revision === this.clock.revision;
    if (record?.revision === this.clock.revision && !isNew) {
      this.keep(recordKey(type, id), { ...record, revision });
    }
  }

  /** Others have written some of it, which the device hears with this answer. */
  noteUnseen(record: StoredRecord): void {
    const unseen = { ...record, others_revision: record.revision };
    this.keep(recordKey(record.type, record.id), unseen);
  }

  /** Whoever saw a shooting because of its event alone loses it with the event. */
  private noteLeftEvent(before: StoredRecord, after: StoredRecord): void {
    const { id, type, second_parent_id, athlete_id } = before;
    if (!second_parent_id) return;
    const isThere = after.second_parent_id === second_parent_id && after.athlete_id === athlete_id;
    if (isThere) return;
    this.moves.push({ id, type, scope: listedScope(second_parent_id, athlete_id!) });
  }

  /** Later answers bring it once more, though nothing changed that an edit could overwrite. */
  sendAgain(record: StoredRecord): void {
    this.keep(recordKey(record.type, record.id), { ...record, changed_at: this.clock.time });
  }

  /** The device decided with the others' changes in view: they no longer stand against its own. */
  overrule(type: string, id: string): void {
    const record = this.find(type, id);
    if (!record) return;
    this.keep(recordKey(type, id), { ...this.put(record), others_revision: 0 });
  }

  /** Those who saw it in its scope, and no longer do, are told. */
  noteLoss({ id, type, scope }: StoredRecord): void {
    this.moves.push({ id, type, scope });
  }

  private keep(key: string, record: StoredRecord): void {
    for (const likeness of this.likenesses.values()) {
      const before = this.known.get(key);
      if (before) this.groups.get(groupOf(before, likeness))?.delete(key);
      if (!record.deleted_at) this.groups.get(groupOf(record, likeness))?.set(key, record);
    }
    this.known.set(key, record);
    this.changed.set(key, record);
  }

  /** Live ones only, those among them that this request has just brought or changed. */
  async childrenOf(records: readonly StoredRecord[]): Promise<StoredRecord[]> {
    const ids = new Set(records.map(({ id }) => id));
    return this.presentOf(records, await findChildren(this.transaction, ids));
  }

  private presentOf(parents: readonly StoredRecord[], stored: readonly StoredRecord[]) {
    const keys = new Set(parents.map(({ type, id }) => recordKey(type, id)));
    return this.withChanges(stored).filter((child) =>
      parentKeys(child).some((key) => keys.has(key)),
    );
  }

  /**
   * Live ones besides the record itself. A request may bring a thousand of a kind that are alike: they are read once,
   * or everybody else would wait for minutes.
   */
  async alike(
    record: Pick<Unstamped, 'type' | 'id' | Likeness[number]>,
    likeness: Likeness,
  ): Promise<StoredRecord[]> {
    const name = groupOf(record, likeness);
    if (!this.groups.has(name)) {
      const stored = await findAlike(this.transaction, record, likeness);
      const alike = this.withChanges(stored).filter((other) => groupOf(other, likeness) === name);
      this.likenesses.set(likeness.join(), likeness);
      this.groups.set(
        name,
        new Map(alike.map((other) => [recordKey(other.type, other.id), other])),
      );
    }
    return [...this.groups.get(name)!.values()].filter(({ id }) => id !== record.id);
  }

  /** What was read becomes known: a change needs to see whose change it follows. */
  private withChanges(stored: readonly StoredRecord[]): StoredRecord[] {
    const present = new Map(this.changed);
    for (const record of stored) {
      const key = recordKey(record.type, record.id);
      const known = this.known.get(key);
      if (!known || known.data === unreadData) this.note(record);
      present.set(key, this.known.get(key)!);
    }
    return [...present.values()].filter(({ deleted_at }) => !deleted_at);
  }

  /**
   * With all that hangs on them, a generation at a time. Nobody reads the years of an athlete to delete them; of very
   * many records some are left to `buryRest`.
   */
  async bury(...records: StoredRecord[]): Promise<void> {
    let generation = records;
    while (generation.length > 0) {
      const gone = new Set(generation.map(({ type, id }) => recordKey(type, id)));
      for (const record of generation) this.put({ ...record, deleted_at: this.clock.time });
      await this.buryYearsOf(generation.flatMap(({ type, id }) => (type === 'athlete' ? id : [])));
      // Of most kinds nothing hangs, and an athlete has very many of them.
      const parents = generation.filter(({ type }) => typesWithChildren.has(type));
      const places = await findPlacesOfChildren(this.transaction, parents);
      const children = this.presentOf(parents, places);
      const outliving = new Set(children.filter((child) => outlivedLink(child, gone)));
      await this.load([...outliving].flatMap(({ id, data }) => (data === unreadData ? id : [])));
      for (const { type, id } of outliving) this.leaveParent(this.find(type, id)!, gone);
      // An event's guests simply stay.
      generation = children.filter((child) => child.type !== 'athlete' && !outliving.has(child));
    }
  }

  private async buryYearsOf(athleteIds: readonly string[]): Promise<void> {
    if (athleteIds.length === 0) return;
    const { transaction, clock, deviceId } = this;
    for (const record of [...this.known.values()]) {
      const isTheirs = athleteIds.includes(record.athlete_id ?? '');
      if (!isTheirs || record.deleted_at || !longTypes.includes(record.type)) continue;
      this.put({ ...record, deleted_at: clock.time });
    }
    for (const batch of batchesOf(athleteIds)) {
      await buryYears({ transaction, clock, deviceId }, batch);
    }
  }

  /** Shootings stay without their event, temperatures without their cycle. */
  private leaveParent(child: StoredRecord, gone: ReadonlySet<string>): void {
    const { field } = outlivedLink(child, gone)!;
    const left = { ...child, second_parent_id: null, data: { ...child.data, [field]: null } };
    if (child.type === 'shooting_session') this.put(left);
    // Nobody edits the cycle of a temperature: other edits of it are as good as before.
    else this.sendAgain(left);
  }

  /** Whatever was seen with the record goes where it went; whoever lost sight of them is told. */
  async move(before: StoredRecord, after: StoredRecord): Promise<void> {
    const { id, type, scope } = before;
    this.moves.push({ id, type, scope });
    for (const child of await this.childrenOf([before])) {
      if (child.scope !== scope || parentKeys(child)[0] !== recordKey(type, id)) continue;
      const { scope: newScope, athlete_id } = after;
      await this.move(child, this.put({ ...child, scope: newScope, athlete_id }));
    }
  }

  /** What belongs to a diary entry lies on its day. Devices needn't hear of it: they go by the entry. */
  async moveDay(entry: StoredRecord): Promise<void> {
    const { day } = entry;
    for (const child of await this.childrenOf([entry])) {
      this.keep(recordKey(child.type, child.id), { ...child, day });
    }
  }

  /** All changes stay within their records, and these say nothing of who sees what. */
  get changesContentsAlone(): boolean {
    const isInPlace = staysInPlace(this.stored);
    return [...this.changed.values()].every(
      (record) => !['athlete', 'cycle_settings'].includes(record.type) && isInPlace(record),
    );
  }

  /** What others may have seen through a team or an event, or by a switch, and see no more. */
  private get narrowedScopes(): string[] {
    return [...this.changed.values()].flatMap((after) => {
      const { type, id } = after;
      const before = this.stored.get(recordKey(type, id));
      if (!before || before.deleted_at) return [];
      const hasLeft = after.deleted_at || after.scope !== before.scope;
      if (type === 'athlete_team' || type === 'event_athlete') {
        return hasLeft ? [before.scope, rootScope('athlete', before.athlete_id!)] : [];
      }
      const isSwitched = (field: string) =>
        JSON.stringify(before.data[field]) !== JSON.stringify(after.data[field]);
      return (type === 'athlete' && isSwitched('health_sharing_settings')) ||
        (type === 'cycle_settings' && isSwitched('share_phases_with_coach'))
        ? [rootScope('athlete', id)]
        : [];
    });
  }

  async save(): Promise<void> {
    await saveRecords(this.transaction, this.changed.values(), this.stored);
    await noteViewers(this, this.narrowedScopes);
    if (
      [...this.changed.values()].some(({ type, deleted_at }) => type === 'athlete' && deleted_at)
    ) {
      await unmarkDeletedAthletes(this.transaction);
    }
    for (const batch of batchesOf(this.moves)) {
      await this.transaction
        .insertInto('record_moves')
        .values(batch.map((move) => ({ ...move, moved_at: this.clock.time })))
        .onConflict((conflict) => conflict.doNothing())
        .execute();
    }
  }
}
