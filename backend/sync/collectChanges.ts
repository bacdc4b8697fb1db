import type { Transaction } from 'kysely';
import type { SharePermission } from '@/shared/records';
import type { Tables } from '../database/tables';
import { type Access, isTrusted, type Level, limitedScope } from './access';
import { answeredRow, briefRow } from './answeredRow';
import { type AnswerPart, type Listed, partsOf } from './answerPieces';
import {
  answerParts,
  ChangedRows,
  columns,
  columnsToReadLater,
  inSight,
  type Row,
} from './changedRows';
import { ChangedSight } from './changedSight';
import { dailyMeans } from './dailyMeans';
import { erasedData } from './eraseRecords';
import { LiveRows } from './liveRows';
import type { Sight } from './readAsUser';
import { kindOfType, rootTypes } from './recordKinds';
import { batchesOf, recordKey, type StoredRecord } from './records';
import { shareLists } from './shareLists';
import { textShownTo } from './shownContents';

type Owner = Pick<Tables['users'], 'id' | 'name' | 'my_athlete_id'>;
/** Everything that changed for one user since the cursor, as the JSON text of the answer's lists. */
export class ChangeCollector {
  /** The rows by list. Their texts are made while the answer is sent. */
  private readonly lists = new Map<string, Listed[]>([
    ['athletes', []],
    ['shooting_sessions', []],
  ]);
  private readonly sent = new Set<string>();
  private readonly unsharedEntries: string[] = [];
  private readonly metrics: Row[] = [];
  private readonly transaction: Transaction<Tables>;
  private readonly access: Access;
  private readonly changed: ChangedRows;
  private readonly changedSight: ChangedSight;
  private readonly time: string;
  private owners = new Map<string, Owner>();
  private takenOver: ReadonlyMap<string, StoredRecord> = new Map();

  constructor(
    { transaction, access, views, clock }: Sight,
    /** Null asks for everything. */
    cursor: string | null,
    private readonly myAthleteId: string | null,
    /** Behind which place the answer begins; null for a device that wants all at once. */
    after: string | null = null,
    partBytes = answerParts.bytes,
  ) {
    this.transaction = transaction;
    this.access = access;
    this.time = clock.time;
    // A later one comes from a database that was lost, and nobody knows what the device missed.
    const since = cursor !== null && cursor <= clock.time ? cursor : null;
    this.changed = new ChangedRows(transaction, access.userId, views, since, after, partBytes);
    this.changedSight = new ChangedSight(transaction, access, views, since);
  }

  /** The next part begins behind this place; null when all has been read. */
  get continuesAfter(): string | null {
    return this.changed.continuesAfter;
  }

  /**
   * The text comes in parts, and needs the database no more. Of records that the device has just sent, and
   * that are still what it sent (`takenOver`), it gets the stamps alone.
   */
  async collect(
    shown: Iterable<string>,
    takenOver: ReadonlyMap<string, StoredRecord> = new Map(),
    held: readonly string[] = [],
  ): Promise<Iterable<AnswerPart>> {
    this.takenOver = takenOver;
    this.owners = await this.findOwners();
    for (const row of inOrder(await this.changed.read())) this.add(row);
    // They may hang on any of the others.
    if (this.continuesAfter === null) {
      for (const row of await this.changedSight.arrived()) {
        if (this.access.levelOn(row)) this.add(row);
        else this.addLoss(row);
      }
    }
    // Refused changes: the device needs the present state, whatever its cursor says.
    for (const row of await this.rowsWith(shown)) if (this.access.levelOn(row)) this.add(row);
    if (this.continuesAfter === null) {
      for (const row of await this.changedSight.lost()) this.addLoss(row);
    }
    await this.addUnseen(held);
    const derived = [...this.access.scopes].flatMap(([scope, level]) =>
      level === 'derived' ? scope.slice('event:'.length) : [],
    );
    return this.texts([
      ...(await shareLists(this.transaction, this.access)),
      `"derived_event_ids":${JSON.stringify(derived)}`,
      `"unshared_diary_entry_ids":${JSON.stringify(this.unsharedEntries)}`,
    ]);
  }

  private *texts(furtherLists: readonly string[]): Generator<AnswerPart> {
    yield '{';
    for (const [list, rows] of this.lists) {
      yield `"${list}":[`;
      yield* partsOf(rows);
      yield '],';
    }
    if (this.metrics.length > 0) {
      yield '"fitness_aggregates":[';
      yield* dailyMeans(this.access, this.metrics);
      yield '],';
    }
    yield `${furtherLists.join()}}`;
  }

  /** The live records of one kind as an answer's list. They are read while it leaves: somebody may have very many. */
  async list(type: string): Promise<Iterable<AnswerPart>> {
    this.owners = await this.findOwners();
    return this.pagesOf(type);
  }

  private *pagesOf(type: string): Generator<AnswerPart> {
    const textOf = (row: Row) =>
      row.deleted_at || row.data === erasedData ? '' : this.answered(row);
    let comma = '';
    for (const live = new LiveRows(type, this.access); !live.isRead; ) {
      yield (database) => live.readOn(database);
      const seen = inOrder(live.page).filter((row) => this.access.sees(row));
      comma = yield* partsOf(
        seen.map((row) => ({ row, textOf: () => textOf(row) })),
        comma,
      );
    }
  }

  /** The live record with the id, as JSON text. */
  async find(type: string, id: string): Promise<string | null> {
    this.owners = await this.findOwners();
    const row = await inSight(this.transaction, this.access.userId)
      .where('records.type', '=', type)
      .where('records.id', '=', id)
      .where('records.deleted_at', 'is', null)
      .select(columns)
      .executeTakeFirst();
    return row && this.access.sees(row) ? this.answered(row) : null;
  }

  private async rowsWith(keys: Iterable<string>, hasContents = true): Promise<Row[]> {
    const found: Row[] = [];
    const wanted = new Set(keys);
    for (const batch of batchesOf([...wanted].map((key) => key.slice(key.indexOf(':') + 1)))) {
      const query = this.transaction.selectFrom('records').where('id', 'in', batch);
      const rows: Row[] = await (hasContents
        ? query.select(columns)
        : query.select(columnsToReadLater)
      ).execute();
      found.push(...rows.filter(({ type, id }) => wanted.has(recordKey(type, id))));
    }
    return found;
  }

  /** What the server doesn't have may be the device's alone, and stays. */
  private async addUnseen(held: readonly string[]): Promise<void> {
    const rows = await this.rowsWith(held, false);
    for (const row of rows) this.addLoss(row);
    // But for cycle settings: whoever names an athlete's must not learn whether there are any.
    const found = new Set(rows.map(({ type, id }) => recordKey(type, id)));
    for (const key of held) {
      const [type = '', id = ''] = key.split(':');
      const kind = kindOfType.get(type);
      if (!kind?.hasAthletesId || found.has(key)) continue;
      this.push(kind.list, { textOf: () => this.tombstone({ type, id, deleted_at: null }) });
    }
  }

  private add(row: Row): void {
    const key = recordKey(row.type, row.id);
    const kind = kindOfType.get(row.type);
    if (!kind || this.sent.has(key)) return;
    if (this.access.levelOn(row) === 'paused') {
      const staysThere = !row.deleted_at && !this.access.withheld.has(row.athlete_id ?? '');
      if (staysThere || this.changedSight.isNewSinceView(row)) return;
    }
    this.sent.add(key);
    if (row.type === 'fitness_metric') this.metrics.push(row);
    // What is hidden now may have been in sight before.
    const isTold = () => row.data !== erasedData && this.access.sees(row);
    this.push(kind.list, {
      row,
      textOf: () => (isTold() ? this.answered(row) : this.tombstone(row)),
    });
  }

  private push(list: string, row: Listed): void {
    const rows = this.lists.get(list);
    if (rows) rows.push(row);
    else this.lists.set(list, [row]);
  }

  private answered(row: Row): string {
    const text = textShownTo(this.access, row);
    // A later item of the request may have deleted it.
    const sent = this.takenOver.get(recordKey(row.type, row.id));
    if (sent?.revision === row.revision && text === row.data) return briefRow(sent);
    const level = rootTypes.has(row.type) ? this.access.levelOn(row) : undefined;
    const shown = { ...row, data: text };
    return answeredRow(shown, level && this.viewersFields(row, level));
  }

  private viewersFields({ type, id, owner_id }: Row, level: Level): Record<string, unknown> {
    const isOwner = owner_id === this.access.userId;
    const owner = isOwner || level === 'listed' ? undefined : this.owners.get(owner_id);
    const isConnected = level === 'coach' && !this.access.formerlyConnected.has(id);
    return {
      ...(type === 'athlete' && {
        is_owner: isOwner,
        is_me: id === this.myAthleteId,
        has_account: isConnected || owner?.my_athlete_id === id,
        has_full_access: isTrusted(level),
        is_withheld: this.access.withheld.has(id),
        is_limited: this.access.scopes.has(limitedScope(id)),
        // The device may have seen the athlete on a start list alone.
        is_guest: false,
      }),
      ...(type === 'event' && {
        is_derived: level === 'derived',
        derived_athlete_ids: this.access.derivedAthletes.get(id) ?? [],
      }),
      is_shared: !isOwner && ['edit', 'view', 'listed', 'derived'].includes(level),
      shared_permission: permissions[level] ?? null,
      owner_name: owner?.name ?? null,
    };
  }

  private async findOwners(): Promise<Map<string, Owner>> {
    const shared = [...this.access.scopes].flatMap(([scope, level]) => {
      const [type = '', id = ''] = scope.split(':');
      return level !== 'own' && rootTypes.has(type) ? id : [];
    });
    const owners = new Map<string, Owner>();
    for (const batch of batchesOf(shared)) {
      const found = await this.transaction
        .selectFrom('records')
        .innerJoin('users', 'users.id', 'records.owner_id')
        .select(['users.id', 'users.name', 'users.my_athlete_id'])
        .distinct()
        .where('records.id', 'in', batch)
        .where('records.type', 'in', [...rootTypes])
        .execute();
      for (const owner of found) owners.set(owner.id, owner);
    }
    return owners;
  }

  private addLoss(row: Row): void {
    const key = recordKey(row.type, row.id);
    const kind = kindOfType.get(row.type);
    if (!kind || this.sent.has(key) || this.access.levelOn(row)) return;
    this.sent.add(key);
    if (row.type === 'fitness_metric') this.metrics.push(row);
    if (row.type === 'diary_entry') this.unsharedEntries.push(row.id);
    else if (row.type === 'athlete' || row.type === 'event') {
      const text = JSON.stringify({ id: row.id, share_revoked: true });
      this.push(kind.list, { textOf: () => text });
    } else this.push(kind.list, { textOf: () => this.tombstone({ ...row, deleted_at: null }) });
  }

  /** Tells nothing else of a record that the user doesn't see, not even when it was changed. */
  private tombstone({ type, id, deleted_at }: Pick<Row, 'type' | 'id' | 'deleted_at'>): string {
    return JSON.stringify({
      id,
      // Devices know cycle settings by it.
      ...(type === 'cycle_settings' && { athlete_id: id }),
      deleted_at: deleted_at ?? this.time,
    });
  }
}

/** SQLite would copy them all, with their contents, to put them in order. */
const inOrder = (rows: Row[]) => rows.sort((a, b) => a.revision - b.revision);

const permissions: { [Key in Level]?: SharePermission } = {
  edit: 'edit',
  view: 'view',
  listed: 'view',
};
