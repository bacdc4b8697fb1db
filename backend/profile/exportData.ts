import type { Transaction } from 'kysely';
import type { LibrarySession } from '@/features/plans/model/librarySession';
import { answeredUser, findUser } from '../accounts/users';
import { readConnections } from '../connections/readConnections';
import type { Database } from '../database/openDatabase';
import type { Tables } from '../database/tables';
import type { Access } from '../sync/access';
import { type AnswerPart, type Listed, partsOf } from '../sync/answerPieces';
import { columnsToReadLater, type Row } from '../sync/changedRows';
import { erasedData } from '../sync/eraseRecords';
import { formerProfiles, ownProfiles } from '../sync/ownProfiles';
import type { Sight } from '../sync/readAsUser';
import { kindOfType, recordKinds } from '../sync/recordKinds';
import { batchesOf } from '../sync/records';
import { textShownTo } from '../sync/shownContents';

/** All that is kept of a user, as parts of JSON text; secrets that open the account are left out. */
export async function exportData(sight: Sight): Promise<Iterable<AnswerPart>> {
  const { transaction, access } = sight;
  const { userId } = access;
  const account = {
    exported_at: new Date().toISOString(),
    user: answeredUser(await findUser(transaction, userId)),
    ...(await readPrivacy(transaction, userId)),
    devices: await transaction
      .selectFrom('sessions')
      .select(['device_name', 'platform', 'created_at', 'last_used_at'])
      .where('user_id', '=', userId)
      .where('revoked_at', 'is', null)
      .execute(),
    devices_of_the_last_year: await transaction
      .selectFrom('known_devices')
      .select(['device_id', 'signed_in_at'])
      .where('user_id', '=', userId)
      .execute(),
    connections: await readConnections(transaction, userId),
    shares: await readGivenShares(transaction, userId),
    session_library: await readLibrary(transaction, userId),
    diary_comments: await readComments(transaction, userId),
    diary_templates: await readTemplates(transaction, userId),
    live_maps: await readLiveMaps(transaction, userId),
  };
  return textsOf(account, access);
}

/** One list after the other: a head coach's records together have no room in a small server. */
function* textsOf(account: object, access: Access): Generator<AnswerPart> {
  yield JSON.stringify(account, null, 2).slice(0, -2);
  for (const { type, list } of recordKinds) {
    let rows: readonly Listed[] = [];
    yield async (database) => {
      rows = await findRecords(database, access, type);
    };
    yield `,\n  "${list}": [`;
    const comma = yield* partsOf(rows);
    yield comma ? '\n  ]' : ']';
  }
  yield '\n}';
}

/** A record as people read it, below its list. */
const inLines = (json: string) =>
  `\n${JSON.stringify(JSON.parse(json), null, 2)}`.replaceAll('\n', '\n    ');

async function readPrivacy(transaction: Transaction<Tables>, userId: string) {
  return {
    consents: await transaction
      .selectFrom('consents')
      .select(['type', 'is_granted', 'policy_version', 'consented_at'])
      .where('user_id', '=', userId)
      .execute(),
    consent_history: await transaction
      .selectFrom('consent_changes')
      .select(['consent_type', 'action', 'policy_version', 'created_at'])
      .where('user_id', '=', userId)
      .orderBy('created_at')
      .execute(),
    parental_consent: await transaction
      .selectFrom('parental_consents')
      .select(['parent_email', 'requested_at', 'approved_at', 'withdrawn_at'])
      .where('user_id', '=', userId)
      .execute(),
    restrictions_and_objections: await transaction
      .selectFrom('processing_limits')
      .select(['kind', 'purpose', 'reason', 'since'])
      .where('user_id', '=', userId)
      .execute(),
  };
}

function readGivenShares(transaction: Transaction<Tables>, userId: string) {
  return transaction
    .selectFrom('shares')
    .innerJoin('records', (join) =>
      join
        .onRef('records.type', '=', 'shares.item_type')
        .onRef('records.id', '=', 'shares.item_id'),
    )
    .innerJoin('users', 'users.id', 'shares.user_id')
    .select(['item_type', 'item_id', 'permission', 'users.name as shared_with'])
    .where('records.owner_id', '=', userId)
    .where('records.deleted_at', 'is', null)
    .execute();
}

async function readLibrary(transaction: Transaction<Tables>, userId: string) {
  const items = await transaction
    .selectFrom('library_sessions')
    .select('data')
    .where('user_id', '=', userId)
    .execute();
  return items.map(({ data }): LibrarySession => JSON.parse(data));
}

/** Those that the user wrote, and what others wrote under the user's own diary. */
function readComments(transaction: Transaction<Tables>, userId: string) {
  const ownEntries = transaction
    .selectFrom('records')
    .innerJoin('views', 'views.scope', 'records.scope')
    .select('records.id')
    .where('views.user_id', '=', userId)
    .where('views.gone_at', 'is', null)
    .where('type', '=', 'diary_entry')
    .where('deleted_at', 'is', null)
    .where(({ or, eb }) =>
      or([eb('owner_id', '=', userId), eb('athlete_id', 'in', ownProfiles(transaction, userId))]),
    );
  return transaction
    .selectFrom('diary_comments')
    .leftJoin('users', 'users.id', 'author_id')
    .select(['entry_id', 'users.name as author_name', 'diary_comments.created_at', 'body'])
    .where(({ or, eb }) => or([eb('author_id', '=', userId), eb('entry_id', 'in', ownEntries)]))
    .orderBy('diary_comments.created_at')
    .execute();
}

async function readTemplates(transaction: Transaction<Tables>, userId: string) {
  const templates = await transaction
    .selectFrom('diary_templates')
    .select(['id', 'data'])
    .where('user_id', '=', userId)
    .orderBy('created_at')
    .execute();
  const assignments = await transaction
    .selectFrom('diary_template_assignments')
    .select(['template_id', 'athlete_id', 'start_date'])
    .where('user_id', '=', userId)
    .execute();
  return templates.map(({ id, data }) => ({
    ...JSON.parse(data),
    athletes: assignments
      .filter(({ template_id }) => template_id === id)
      .map(({ athlete_id, start_date }) => ({ athlete_id, start_date })),
  }));
}

/** Where the user was, on maps that still run; and the user's own map, without the others on it. */
async function readLiveMaps(transaction: Transaction<Tables>, userId: string) {
  const riders = await transaction
    .selectFrom('live_map_riders')
    .select(['id', 'joined_at', 'left_at'])
    .where('user_id', '=', userId)
    .execute();
  return {
    started: await transaction
      .selectFrom('live_maps')
      .select(['event_id', 'started_at', 'ends_at'])
      .where('user_id', '=', userId)
      .execute(),
    joined: await Promise.all(
      riders.map(async ({ id, ...rider }) => ({
        ...rider,
        positions: await transaction
          .selectFrom('live_map_points')
          .select(['captured_at', 'lat', 'lng', 'accuracy_m', 'distance_m', 'elapsed_seconds'])
          .where('rider_id', '=', id)
          .orderBy('captured_at')
          .execute(),
      })),
    ),
  };
}

/** At others' events, in their teams and with their rifles. */
const placeTypes = ['event_athlete', 'athlete_team', 'athlete_equipment'];

/**
 * What the user made, and all about the athletes who are the user's own, of one type.
 * What is kept of the user's health belongs to it, also while the app may not work with it.
 */
async function findRecords(database: Database, access: Access, type: string): Promise<Listed[]> {
  const { userId } = access;
  const placesOfOthers = database
    .selectFrom('records')
    .select('scope')
    .where('type', 'in', placeTypes)
    .where('athlete_id', 'in', ownProfiles(database, userId))
    .where('deleted_at', 'is', null);
  const inSight = await database
    .selectFrom('records')
    .innerJoin('views', 'views.scope', 'records.scope')
    .select(columnsToReadLater)
    .where('records.type', '=', type)
    .where('views.user_id', '=', userId)
    .where('views.gone_at', 'is', null)
    .where('records.deleted_at', 'is', null)
    .where(({ eb, or }) =>
      or([
        eb('views.level', 'in', ['own', 'self']),
        eb('records.owner_id', '=', userId),
        // The athlete's place there tells no name.
        ...(['event', 'team', 'equipment'].includes(type)
          ? [eb('views.level', 'like', 'derived:%'), eb('records.scope', 'in', placesOfOthers)]
          : []),
      ]),
    )
    .execute();
  const aboutUser = await database
    .selectFrom('records')
    .select(columnsToReadLater)
    .where('type', '=', type)
    .where('athlete_id', 'in', ownProfiles(database, userId))
    .where('deleted_at', 'is', null)
    .execute();
  const isPausedOfOthers = (row: (typeof aboutUser)[number]) =>
    row.owner_id !== userId && access.levelOn(row) === 'paused';
  const hidden = aboutUser.filter(
    (row) =>
      kindOfType.get(row.type)?.consent && (!access.scopes.has(row.scope) || isPausedOfOthers(row)),
  );
  const places = aboutUser.filter(
    (row) =>
      placeTypes.includes(row.type) &&
      row.owner_id !== userId &&
      access.scopes.get(row.scope) !== 'own' &&
      access.sees(row),
  );
  // At others' events: such athletes have no scope that the user sees.
  const atEvents: typeof aboutUser = [];
  const listedAthletes = type === 'shooting_session' ? access.listed.keys() : [];
  for (const ids of batchesOf(listedAthletes)) {
    const recorded = await database
      .selectFrom('records')
      .select(columnsToReadLater)
      .where('type', '=', 'shooting_session')
      .where('athlete_id', 'in', ids)
      .where('owner_id', '=', userId)
      .where('deleted_at', 'is', null)
      .execute();
    atEvents.push(...recorded.filter((row) => access.sees(row)));
  }
  // Of a profile that the user has left: nobody else may read what was withheld there.
  const leftBehind = await database
    .selectFrom('records')
    .select(columnsToReadLater)
    .where('type', '=', type)
    .where('athlete_id', 'in', formerProfiles(database, userId))
    .where('owner_id', '=', userId)
    .where('deleted_at', 'is', null)
    .execute();
  const listed = (row: Row, textOf: () => string): Listed => ({
    row,
    textOf: () => (row.data === erasedData ? '' : inLines(textOf())),
  });
  return [
    ...[...inSight, ...hidden, ...places, ...atEvents].map((row) =>
      listed(row, () => textShownTo(access, row)),
    ),
    ...leftBehind
      .filter(({ scope }) => !access.scopes.has(scope))
      .map((row) => listed(row, () => row.data)),
  ];
}
