import type { Transaction } from 'kysely';
import type { Tables } from '../database/tables';
import { type Access, limitedScope, listedScope, rootScope } from './access';
import { columns, type Row } from './changedRows';
import { healthTypes, kindOfType } from './recordKinds';
import { batchesOf } from './records';
import { hiddenFields } from './shownContents';
import type { View } from './views';

/** The records that came into a user's sight since the cursor, or went out of it, though nobody changed them. */
export class ChangedSight {
  private readonly viewOf: ReadonlyMap<string, View>;

  constructor(
    private readonly transaction: Transaction<Tables>,
    private readonly access: Access,
    private readonly views: readonly View[],
    /** Null asks for everything. */
    private readonly cursor: string | null,
  ) {
    this.viewOf = new Map(views.map((view) => [view.scope, view]));
  }

  /** What `ChangedRows` doesn't find, since it hangs on more than its own scope. Some of it went out of sight. */
  async arrived(): Promise<Row[]> {
    const rows = [
      ...(await this.listed()),
      ...(await this.recorded()),
      ...(await this.hangingOnNewAthletes()),
      ...(await this.withFieldsOf(limitedScope, 'athlete')),
    ];
    for (const { scopeOf, type } of hiddenFields) {
      if (scopeOf) rows.push(...(await this.withFieldsOf(scopeOf, type)));
    }
    return rows;
  }

  /**
   * What the user may see no longer leaves the device; a full pull says it, too. Nobody hears of what came later:
   * that there is something would tell enough.
   */
  async lost(): Promise<Row[]> {
    const rows = await this.moved();
    const lost = this.views.filter((view) => view.gone_at !== null && this.isNews(view));
    for (const batch of batchesOf(lost.map(({ scope }) => scope))) {
      for (const row of await this.select().where('scope', 'in', batch).execute()) {
        if (wasAddedAfter(row, this.viewOf.get(row.scope)?.gone_at)) continue;
        // The others go with their athlete, event, item or entry.
        if (row.scope === rootScope(row.type, row.id) || hasOwnLoss(row.type)) rows.push(row);
      }
    }
    return rows;
  }

  /** Whether it was added after the user's view of its scope had become what it is. */
  isNewSinceView(row: Row): boolean {
    return wasAddedAfter(row, this.viewOf.get(row.scope)?.since);
  }

  /** The athletes, their entries and their shootings, deleted ones as well. */
  async onStartLists(listed: readonly View[]): Promise<Row[]> {
    const rows: Row[] = [];
    // Whoever chooses an event's id could have it name another event, and an athlete there.
    const places = listed.map(({ scope }) => scope.split(':')).filter(({ length }) => length === 3);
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

  /** Whether the user came to see it since the cursor, or lost sight of it. */
  private readonly isNews = ({ since, gone_at }: View): boolean =>
    this.cursor === null || (gone_at ?? since) > this.cursor;

  private select() {
    return this.transaction.selectFrom('records').select(columns);
  }

  /** Athletes whom the user sees on start lists alone, and what they shoot in these events. */
  private async listed(): Promise<Row[]> {
    const { cursor } = this;
    const news = this.views.filter((view) => isListed(view) && this.isNews(view));
    const rows = (await this.onStartLists(news)).filter((row) => {
      const eventId = row.type === 'event_athlete' ? row.parent_id : row.second_parent_id;
      const view = this.viewOf.get(listedScope(eventId ?? '', row.athlete_id ?? ''));
      return this.access.levelOn(row) || !wasAddedAfter(row, view?.gone_at);
    });
    if (cursor === null) return rows;
    for (const ids of batchesOf(this.access.listed.keys())) {
      const scopes = ids.map((id) => rootScope('athlete', id));
      const changed = await this.select()
        .where('scope', 'in', scopes)
        .where('type', 'in', ['athlete', 'shooting_session'])
        .where('changed_at', '>', cursor)
        .execute();
      rows.push(...changed.filter((row) => this.access.levelOn(row)));
    }
    return rows;
  }

  /** What the user recorded of athletes who have accounts, as long as consents let him see it. */
  private async recorded(): Promise<Row[]> {
    const { cursor } = this;
    const recorded = this.views.filter(({ scope }) => scope.startsWith('recorded:'));
    const idsOf = (views: View[]) => new Set(views.map(({ scope }) => scope.split(':')[1]!));
    const find = (ids: string[]) =>
      this.select()
        .where('athlete_id', 'in', ids)
        .where('owner_id', '=', this.access.userId)
        .where('type', 'in', healthTypes);
    const rows: Row[] = [];
    for (const ids of batchesOf(idsOf(recorded.filter(this.isNews)))) {
      rows.push(...(await find(ids).execute()));
    }
    const before = recorded.filter((view) => !this.isNews(view) && !view.gone_at);
    for (const ids of batchesOf(idsOf(before))) {
      rows.push(...(await find(ids).where('changed_at', '>', cursor).execute()));
    }
    return rows;
  }

  /**
   * Their entries, rifles and teams may have been visible before, and were held back. Of athletes who stay
   * on a start list alone they have to go.
   */
  private async hangingOnNewAthletes(): Promise<Row[]> {
    if (this.cursor === null) return [];
    const athletes = this.views.filter(this.isNews).flatMap(({ scope, gone_at }) => {
      if (!scope.startsWith('athlete:')) return [];
      const id = scope.slice('athlete:'.length);
      return !gone_at || this.access.listed.has(id) ? id : [];
    });
    return this.inSightOf(athletes, ['event_athlete', 'athlete_equipment', 'athlete_team']);
  }

  /** With fields that another scope of the athlete shows, or no longer does. */
  private async withFieldsOf(scopeOf: (id: string) => string, type: string): Promise<Row[]> {
    if (this.cursor === null) return [];
    const [start = '', end = ''] = scopeOf('*').split('*');
    const athletes = this.views
      .filter(this.isNews)
      .flatMap(({ scope }) =>
        scope.startsWith(start) && scope.endsWith(end)
          ? scope.slice(start.length, scope.length - end.length)
          : [],
      );
    return this.inSightOf(athletes, [type]);
  }

  private async inSightOf(athleteIds: readonly string[], types: readonly string[]): Promise<Row[]> {
    const rows: Row[] = [];
    for (const batch of batchesOf(athleteIds)) {
      const found = await this.select()
        .where(types.includes('athlete') ? 'id' : 'athlete_id', 'in', batch)
        .where('type', 'in', types)
        .execute();
      rows.push(...found.filter(({ scope }) => this.access.scopes.has(scope)));
    }
    return rows;
  }

  /** Records that were in sight and then went where the user does not see them. */
  private moved(): Promise<Row[]> {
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
}

export const isListed = ({ scope }: View) => scope.startsWith('listed:');

/** No device got it before that time. */
const wasAddedAfter = ({ added_at }: Row, time: string | null | undefined) =>
  Boolean(time && added_at && added_at > time);

const hasOwnLoss = (type: string) =>
  kindOfType.get(type)?.consent !== undefined ||
  [
    'diary_entry',
    'shooting_session',
    'training_plan',
    'plan_completion',
    'athlete_availability',
  ].includes(type);
