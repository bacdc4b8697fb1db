import type { Transaction } from 'kysely';
import type { SharePermission } from '@/shared/records';
import type { Tables } from '../database/tables';
import {
  type Access,
  diaryScope,
  healthScope,
  isTrusted,
  type Level,
  listedScope,
  reasonScope,
  rootScope,
} from './access';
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
import { dailyMeans } from './dailyMeans';
import { erasedData } from './eraseRecords';
import type { Sight } from './readAsUser';
import { kindOfType, recordKinds, rootTypes } from './recordKinds';
import { batchesOf, recordKey, type StoredRecord } from './records';
import { shareLists } from './shareLists';
import { textShownTo } from './shownContents';
import type { View } from './views';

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
  private readonly views: readonly View[];
  private readonly viewOf: ReadonlyMap<string, View>;
  /** Null asks for everything. */
  private readonly cursor: string | null;
  private readonly changed: ChangedRows;
  private owners = new Map<string, Owner>();
  private takenOver: ReadonlyMap<string, StoredRecord> = new Map();

  constructor(
    { transaction, access, views, clock }: Sight,
    cursor: string | null,
    private readonly myAthleteId: string | null,
    /** Behind which place the answer begins; null for a device that wants all at once. */
    after: string | null = null,
    partBytes = answerParts.bytes,
  ) {
    this.transaction = transaction;
    this.access = access;
    this.views = views;
    this.viewOf = new Map(views.map((view) => [view.scope, view]));
    // A later one comes from a database that was lost, and nobody knows what the device missed.
    this.cursor = cursor !== null && cursor <= clock.time ? cursor : null;
    this.changed = new ChangedRows(
      transaction,
      access.userId,
      views,
      this.cursor,
      after,
      partBytes,
    );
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
  ): Promise<Iterable<AnswerPart>> {
    this.takenOver = takenOver;
    this.owners = await this.findOwners();
    for (const row of inOrder(await this.changed.read())) this.add(row);
    // They may hang on any of the others.
    if (this.continuesAfter === null) {
      await this.addListed();
      await this.addRecorded();
      await this.addRowsOfNewAthletes();
      await this.addRowsSeenAnew('athlete', (id) => healthScope(id, 'weight'));
      await this.addRowsSeenAnew('athlete_availability', reasonScope);
      await this.addRowsSeenAnew('plan_completion', (id) => diaryScope(id, 'coach'));
    }
    await this.addShown(shown);
    if (this.continuesAfter === null) await this.addLosses();
    for (const mean of await dailyMeans(this.transaction, this.access, this.metrics)) {
      this.push('fitness_aggregates', { textOf: () => JSON.stringify(mean) });
    }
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
    yield `${furtherLists.join()}}`;
  }

  /** The live records of one kind as an answer's list. */
  async list(type: string): Promise<Iterable<AnswerPart>> {
    this.owners = await this.findOwners();
    const rows: Row[] = await this.live(type).select(columnsToReadLater).execute();
    const isWanted = (row: Row) => row.type === type && !row.deleted_at;
    if (type === 'athlete' || type === 'shooting_session') {
      const onStartLists = await this.rowsOnStartLists(this.views.filter(isListed));
      rows.push(...onStartLists.filter(isWanted));
    }
    const textOf = (row: Row) =>
      row.deleted_at || row.data === erasedData ? '' : this.answered(row);
    const seen = inOrder(rows).filter((row) => this.access.sees(row));
    return partsOf(seen.map((row) => ({ row, textOf: () => textOf(row) })));
  }

  /** The live record with the id, as JSON text. */
  async find(type: string, id: string): Promise<string | null> {
    this.owners = await this.findOwners();
    const found = this.live(type).where('records.id', '=', id).select(columns);
    const row = await found.executeTakeFirst();
    return row && this.access.sees(row) ? this.answered(row) : null;
  }

  private live(type: string) {
    return inSight(this.transaction, this.access.userId)
      .where('records.type', '=', type)
      .where('records.deleted_at', 'is', null);
  }

  /** Whether the user came to see it since the cursor, or lost sight of it. */
  private readonly isNews = ({ since, gone_at }: View): boolean =>
    this.cursor === null || (gone_at ?? since) > this.cursor;

  private select() {
    return this.transaction.selectFrom('records').select(columns);
  }

  /** Athletes whom the user sees on start lists alone, and what they shoot in these events. */
  private async addListed(): Promise<void> {
    const { cursor } = this;
    const listed = this.views.filter(isListed);
    for (const row of await this.rowsOnStartLists(listed.filter(this.isNews))) {
      const eventId = row.type === 'event_athlete' ? row.parent_id : row.second_parent_id;
      const view = this.viewOf.get(listedScope(eventId ?? '', row.athlete_id ?? ''));
      if (this.access.levelOn(row)) this.add(row);
      else if (!wasAddedAfter(row, view?.gone_at)) this.addLoss(row);
    }
    if (cursor === null) return;
    for (const ids of batchesOf(this.access.listed.keys())) {
      const changed = await this.select()
        .where(
          'scope',
          'in',
          ids.map((id) => rootScope('athlete', id)),
        )
        .where('type', 'in', ['athlete', 'shooting_session'])
        .where('changed_at', '>', cursor)
        .execute();
      for (const row of changed) if (this.access.levelOn(row)) this.add(row);
    }
  }

  /** The athletes, their entries and their shootings, deleted ones as well. */
  private async rowsOnStartLists(listed: readonly View[]): Promise<Row[]> {
    const rows: Row[] = [];
    const places = listed.map(({ scope }) => scope.split(':'));
    for (const ids of batchesOf(new Set(places.map(([, , athleteId]) => athleteId!)))) {
      rows.push(
        ...(await this.select().where('type', '=', 'athlete').where('id', 'in', ids).execute()),
      );
    }
    for (const [eventId, athletes] of Map.groupBy(places, ([, eventId]) => eventId!)) {
      for (const ids of batchesOf(athletes.map(([, , athleteId]) => athleteId!))) {
        const inEvent = await this.select()
          .where('athlete_id', 'in', ids)
          .where(({ and, eb, or }) =>
            or([
              and([eb('type', '=', 'shooting_session'), eb('second_parent_id', '=', eventId)]),
              and([eb('type', '=', 'event_athlete'), eb('parent_id', '=', eventId)]),
            ]),
          )
          .execute();
        rows.push(...inEvent);
      }
    }
    return rows;
  }

  /** What the user recorded of athletes who have accounts, as long as consents let him see it. */
  private async addRecorded(): Promise<void> {
    const { cursor } = this;
    const recorded = this.views.filter(({ scope }) => scope.startsWith('recorded:'));
    const idsOf = (views: View[]) => new Set(views.map(({ scope }) => scope.split(':')[1]!));
    const find = (ids: string[]) =>
      this.select()
        .where('athlete_id', 'in', ids)
        .where('owner_id', '=', this.access.userId)
        .where('type', 'in', typesUnderConsent);
    const rows: Row[] = [];
    for (const ids of batchesOf(idsOf(recorded.filter(this.isNews)))) {
      rows.push(...(await find(ids).execute()));
    }
    const before = recorded.filter((view) => !this.isNews(view) && !view.gone_at);
    for (const ids of batchesOf(idsOf(before))) {
      rows.push(...(await find(ids).where('changed_at', '>', cursor).execute()));
    }
    for (const row of rows) {
      if (this.access.levelOn(row)) this.add(row);
      else this.addLoss(row);
    }
  }

  /**
   * Their entries, rifles and teams may have been visible before, and were held back. Of athletes who stay
   * on a start list alone they have to go.
   */
  private async addRowsOfNewAthletes(): Promise<void> {
    if (this.cursor === null) return;
    const athletes = this.views.filter(this.isNews).flatMap(({ scope, gone_at }) => {
      if (!scope.startsWith('athlete:')) return [];
      const id = scope.slice('athlete:'.length);
      return !gone_at || this.access.listed.has(id) ? id : [];
    });
    for (const batch of batchesOf(athletes)) {
      const rows = await this.select()
        .where('athlete_id', 'in', batch)
        .where('type', 'in', ['event_athlete', 'athlete_equipment', 'athlete_team'])
        .execute();
      for (const row of rows) if (this.access.scopes.has(row.scope)) this.add(row);
    }
  }

  /** With the weight, reasons or notes that another scope of the athlete shows, or no longer does. */
  private async addRowsSeenAnew(type: string, scopeOf: (id: string) => string): Promise<void> {
    if (this.cursor === null) return;
    const [start = '', end = ''] = scopeOf('*').split('*');
    const athletes = this.views
      .filter(this.isNews)
      .flatMap(({ scope }) =>
        scope.startsWith(start) && scope.endsWith(end)
          ? scope.slice(start.length, scope.length - end.length)
          : [],
      );
    for (const batch of batchesOf(athletes)) {
      const rows = await this.select()
        .where(type === 'athlete' ? 'id' : 'athlete_id', 'in', batch)
        .where('type', '=', type)
        .execute();
      for (const row of rows) if (this.access.scopes.has(row.scope)) this.add(row);
    }
  }

  /** Refused changes: the device needs the present state, whatever its cursor says. */
  private async addShown(keys: Iterable<string>): Promise<void> {
    const wanted = new Set(keys);
    for (const batch of batchesOf([...wanted].map((key) => key.slice(key.indexOf(':') + 1)))) {
      const rows = await this.select().where('id', 'in', batch).execute();
      for (const row of rows) {
        if (wanted.has(recordKey(row.type, row.id)) && this.access.levelOn(row)) this.add(row);
      }
    }
  }

  private add(row: Row): void {
    const key = recordKey(row.type, row.id);
    const kind = kindOfType.get(row.type);
    if (!kind || this.sent.has(key)) return;
    if (this.access.levelOn(row) === 'paused') {
      if (!row.deleted_at || wasAddedAfter(row, this.viewOf.get(row.scope)?.since)) return;
    }
    this.sent.add(key);
    if (row.type === 'fitness_metric') this.metrics.push(row);
    // What is hidden now may have been in sight before.
    const isTold = () => row.data !== erasedData && this.access.sees(row);
    this.push(kind.list, { row, textOf: () => (isTold() ? this.answered(row) : tombstone(row)) });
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

  /**
   * What the user may see no longer leaves the device; a full pull says it, too. Nobody hears of what came later:
   * that there is something would tell enough.
   */
  private async addLosses(): Promise<void> {
    const lost = this.views.filter((view) => view.gone_at !== null && this.isNews(view));
    const rows: Row[] = [];
    for (const batch of batchesOf(lost.map(({ scope }) => scope))) {
      rows.push(...(await this.select().where('scope', 'in', batch).execute()));
    }
    for (const row of await this.movedRows()) this.addLoss(row);
    // The others go with their athlete, event, item or entry.
    for (const row of rows) {
      if (wasAddedAfter(row, this.viewOf.get(row.scope)?.gone_at)) continue;
      if (row.scope === rootScope(row.type, row.id) || hasOwnLoss(row.type)) this.addLoss(row);
    }
  }

  /** Records that were in sight and then went where the user does not see them. */
  private movedRows(): Promise<Row[]> {
    const rows = this.transaction
      .selectFrom('record_moves')
      .innerJoin('records', (join) =>
        join
          .onRef('records.type', '=', 'record_moves.type')
          .onRef('records.id', '=', 'record_moves.id'),
      )
      .innerJoin('views', 'views.scope', 'record_moves.scope')
      .select(columns)
      .where('views.user_id', '=', this.access.userId)
      .where(({ eb, or, ref }) =>
        or([
          eb('records.added_at', 'is', null),
          eb('views.gone_at', 'is', null),
          eb('records.added_at', '<=', ref('views.gone_at')),
        ]),
      );
    return this.cursor === null
      ? rows.execute()
      : rows.where('record_moves.moved_at', '>', this.cursor).execute();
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
    } else this.push(kind.list, { textOf: () => tombstone(row) });
  }
}

/** SQLite would copy them all, with their contents, to put them in order. */
const inOrder = (rows: Row[]) => rows.sort((a, b) => a.revision - b.revision);

const permissions: { [Key in Level]?: SharePermission } = {
  edit: 'edit',
  view: 'view',
  listed: 'view',
};

/** No device got it before that time. */
const wasAddedAfter = ({ added_at }: Row, time: string | null | undefined) =>
  Boolean(time && added_at && added_at > time);

const isListed = ({ scope }: View) => scope.startsWith('listed:');

/** Tells nothing else of a record that the user doesn't see. */
const tombstone = ({ type, id, deleted_at, changed_at }: Row) =>
  JSON.stringify({
    id,
    // Devices know cycle settings by it.
    ...(type === 'cycle_settings' && { athlete_id: id }),
    deleted_at: deleted_at ?? changed_at,
  });

const typesUnderConsent = recordKinds.flatMap(({ consent, type }) => (consent ? type : []));

const hasOwnLoss = (type: string) =>
  kindOfType.get(type)?.consent !== undefined ||
  [
    'diary_entry',
    'shooting_session',
    'training_plan',
    'plan_completion',
    'athlete_availability',
  ].includes(type);
