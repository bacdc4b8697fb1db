import { randomUUID } from 'node:crypto';
import { sql } from 'kysely';
import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { metricDay } from '@/features/health/model/metricDay';
import { dateRecords } from './dateRecords';
import { fillColumn } from './fillColumn';
import type { Database } from './openDatabase';

interface Migration {
  name: string;
  up: (database: Database) => Promise<void>;
}

/**
 * Applied in this order, each once; a released one never changes again. Both engines run them, so the
 * column types are `text`, `integer`, `bigint` and `double precision` (`real` is too coarse on PostgreSQL).
 */
export const migrations: Migration[] = [
  {
    name: 'error reports, outbox, request limits',
    up: async ({ schema }) => {
      await schema
        .createTable('error_reports')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('created_at', 'text', (column) => column.notNull())
        .addColumn('error_type', 'text', (column) => column.notNull())
        .addColumn('message', 'text', (column) => column.notNull())
        .addColumn('stack_trace', 'text')
        .addColumn('context', 'text')
        .addColumn('device_info', 'text')
        .addColumn('severity', 'text', (column) => column.notNull())
        .addColumn('reported_at', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createIndex('error_reports_created_at')
        .on('error_reports')
        .column('created_at')
        .execute();
      await schema
        .createTable('outbox_mails')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('created_at', 'text', (column) => column.notNull())
        .addColumn('recipient', 'text', (column) => column.notNull())
        .addColumn('subject', 'text', (column) => column.notNull())
        .addColumn('text', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createTable('request_limits')
        .addColumn('name', 'text', (column) => column.primaryKey())
        .addColumn('count', 'integer', (column) => column.notNull())
        .addColumn('ends_at', 'text', (column) => column.notNull())
        .execute();
    },
  },
  {
    name: 'accounts',
    up: async ({ schema }) => {
      await schema
        .createTable('users')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('created_at', 'text', (column) => column.notNull())
        .addColumn('email', 'text', (column) => column.notNull().unique())
        .addColumn('password_hash', 'text', (column) => column.notNull())
        .addColumn('name', 'text', (column) => column.notNull())
        .addColumn('my_athlete_id', 'text')
        .addColumn('preferences', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createTable('sessions')
        .addColumn('token_hash', 'text', (column) => column.primaryKey())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('device_id', 'text', (column) => column.notNull())
        .addColumn('device_name', 'text')
        .addColumn('platform', 'text')
        .addColumn('created_at', 'text', (column) => column.notNull())
        .addColumn('last_used_at', 'text', (column) => column.notNull())
        .addColumn('revoked_at', 'text')
        .execute();
      await schema.createIndex('sessions_device_id').on('sessions').column('device_id').execute();
      await schema
        .createTable('consents')
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('type', 'text', (column) => column.notNull())
        .addColumn('is_granted', 'integer', (column) => column.notNull())
        .addColumn('policy_version', 'text', (column) => column.notNull())
        .addColumn('consented_at', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('consents_key', ['user_id', 'type'])
        .execute();
    },
  },
  {
    name: 'synchronised records',
    up: async (database) => {
      const { schema } = database;
      await schema
        .createTable('clock')
        .addColumn('revision', 'integer', (column) => column.notNull())
        .addColumn('time', 'text', (column) => column.notNull())
        .execute();
      const time = new Date().toISOString();
      await database.insertInto('clock').values({ revision: 0, time }).execute();

      await schema
        .createTable('records')
        .addColumn('id', 'text', (column) => column.notNull())
        .addColumn('type', 'text', (column) => column.notNull())
        .addColumn('scope', 'text', (column) => column.notNull())
        .addColumn('owner_id', 'text', (column) => column.notNull())
        .addColumn('athlete_id', 'text')
        .addColumn('parent_id', 'text')
        .addColumn('second_parent_id', 'text')
        .addColumn('lookup', 'text')
        .addColumn('revision', 'integer', (column) => column.notNull())
        .addColumn('changed_at', 'text', (column) => column.notNull())
        .addColumn('device_id', 'text', (column) => column.notNull())
        .addColumn('others_revision', 'integer', (column) => column.notNull())
        .addColumn('deleted_at', 'text')
        .addColumn('data', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('records_key', ['id', 'type'])
        .execute();
      for (const columns of [
        ['scope', 'changed_at'],
        ['owner_id', 'type'],
        ['parent_id'],
        ['second_parent_id'],
        ['lookup', 'athlete_id'],
      ]) {
        await schema
          .createIndex(`records_${columns.join('_')}`)
          .on('records')
          .columns(columns)
          .execute();
      }
      // Tells the events of an athlete without reading the records.
      await schema
        .createIndex('records_events_of_athlete')
        .on('records')
        .columns(['athlete_id', 'type', 'second_parent_id', 'parent_id', 'deleted_at'])
        .execute();
      await schema
        .createTable('record_moves')
        .addColumn('id', 'text', (column) => column.notNull())
        .addColumn('type', 'text', (column) => column.notNull())
        .addColumn('scope', 'text', (column) => column.notNull())
        .addColumn('moved_at', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('record_moves_key', ['scope', 'moved_at', 'id', 'type'])
        .execute();
      await schema
        .createTable('sync_touches')
        .addColumn('device_id', 'text', (column) => column.notNull())
        .addColumn('id', 'text', (column) => column.notNull())
        .addColumn('type', 'text', (column) => column.notNull())
        .addColumn('request_id', 'text', (column) => column.notNull())
        .addColumn('refused_at', 'integer')
        .addPrimaryKeyConstraint('sync_touches_key', ['device_id', 'id', 'type'])
        .execute();
      await schema
        .createTable('kept_records')
        .addColumn('device_id', 'text', (column) => column.notNull())
        .addColumn('id', 'text', (column) => column.notNull())
        .addColumn('type', 'text', (column) => column.notNull())
        .addColumn('kept_at', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('kept_records_key', ['device_id', 'id', 'type'])
        .execute();
      await schema
        .createTable('views')
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('scope', 'text', (column) => column.notNull())
        .addColumn('level', 'text', (column) => column.notNull())
        .addColumn('since', 'text', (column) => column.notNull())
        .addColumn('gone_at', 'text')
        .addPrimaryKeyConstraint('views_key', ['user_id', 'scope'])
        .execute();
      await schema
        .createTable('shares')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('item_type', 'text', (column) => column.notNull())
        .addColumn('item_id', 'text', (column) => column.notNull())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('permission', 'text', (column) => column.notNull())
        .addUniqueConstraint('shares_item_user', ['item_id', 'item_type', 'user_id'])
        .execute();
      await schema.createIndex('shares_user_id').on('shares').column('user_id').execute();
      await schema
        .createTable('connections')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('athlete_id', 'text', (column) => column.notNull())
        .addColumn('user_id', 'text')
        .addColumn('status', 'text', (column) => column.notNull())
        .addColumn('initiated_by', 'text', (column) => column.notNull())
        .execute();
      await schema.createIndex('connections_user_id').on('connections').column('user_id').execute();
    },
  },
  {
    name: 'session library, photos',
    up: async ({ schema }) => {
      await schema
        .createTable('library_sessions')
        .addColumn('id', 'text', (column) => column.notNull())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('title_key', 'text', (column) => column.notNull())
        .addColumn('data', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('library_sessions_key', ['user_id', 'id'])
        .addUniqueConstraint('library_sessions_title', ['user_id', 'title_key'])
        .execute();
      await schema
        .createTable('photos')
        .addColumn('name', 'text', (column) => column.primaryKey())
        .addColumn('created_at', 'text', (column) => column.notNull())
        .addColumn('record_id', 'text', (column) => column.notNull())
        .addColumn('media_type', 'text', (column) => column.notNull())
        .addColumn('contents', 'text', (column) => column.notNull())
        .execute();
    },
  },
  {
    name: 'consent history, limits to processing, repeated requests',
    up: async ({ schema }) => {
      await schema
        .createTable('answered_requests')
        .addColumn('hash', 'text', (column) => column.primaryKey())
        .addColumn('answered_at', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createTable('consent_changes')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('consent_type', 'text', (column) => column.notNull())
        .addColumn('action', 'text', (column) => column.notNull())
        .addColumn('policy_version', 'text', (column) => column.notNull())
        .addColumn('source', 'text')
        .addColumn('app_version', 'text')
        .addColumn('created_at', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createIndex('consent_changes_user_id')
        .on('consent_changes')
        .columns(['user_id', 'created_at'])
        .execute();
      await schema
        .createTable('processing_limits')
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('kind', 'text', (column) => column.notNull())
        .addColumn('purpose', 'text', (column) => column.notNull())
        .addColumn('reason', 'text')
        .addColumn('since', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('processing_limits_key', ['user_id', 'kind', 'purpose'])
        .execute();
      await schema
        .createIndex('connections_athlete_id')
        .on('connections')
        .column('athlete_id')
        .execute();
    },
  },
  {
    name: 'mailed links, parental consents, second factor',
    up: async ({ schema }) => {
      await schema
        .createTable('account_tokens')
        .addColumn('token_hash', 'text', (column) => column.primaryKey())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('purpose', 'text', (column) => column.notNull())
        .addColumn('expires_at', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createTable('parental_consents')
        .addColumn('user_id', 'text', (column) => column.primaryKey())
        .addColumn('parent_email', 'text', (column) => column.notNull())
        .addColumn('requested_at', 'text', (column) => column.notNull())
        .addColumn('approved_at', 'text')
        .execute();
      await schema
        .createTable('two_factor')
        .addColumn('user_id', 'text', (column) => column.primaryKey())
        .addColumn('secret', 'text', (column) => column.notNull())
        .addColumn('started_at', 'text', (column) => column.notNull())
        .addColumn('confirmed_at', 'text')
        .addColumn('last_step', 'integer', (column) => column.notNull())
        .execute();
      await schema
        .createTable('recovery_codes')
        .addColumn('code_hash', 'text', (column) => column.primaryKey())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createIndex('recovery_codes_user_id')
        .on('recovery_codes')
        .column('user_id')
        .execute();
      await schema.createIndex('sessions_user_id').on('sessions').column('user_id').execute();
    },
  },
  {
    name: 'days of records',
    up: async (database) => {
      const { schema } = database;
      await schema.alterTable('records').addColumn('day', 'text').execute();
      await dateRecords(database);
      await schema
        .createIndex('records_athlete_id_type_day')
        .on('records')
        .columns(['athlete_id', 'type', 'day'])
        .execute();
    },
  },
  {
    name: 'diary comments and templates',
    up: async ({ schema }) => {
      await schema
        .createTable('diary_comments')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('entry_id', 'text', (column) => column.notNull())
        .addColumn('author_id', 'text', (column) => column.notNull())
        .addColumn('created_at', 'text', (column) => column.notNull())
        .addColumn('body', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createIndex('diary_comments_entry_id')
        .on('diary_comments')
        .column('entry_id')
        .execute();
      await schema
        .createTable('diary_comment_notices')
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('entry_id', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('diary_comment_notices_key', ['entry_id', 'user_id'])
        .execute();
      await schema
        .createTable('diary_templates')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('created_at', 'text', (column) => column.notNull())
        .addColumn('data', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createIndex('diary_templates_user_id')
        .on('diary_templates')
        .column('user_id')
        .execute();
      await schema
        .createTable('diary_template_assignments')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('template_id', 'text', (column) => column.notNull())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('athlete_id', 'text', (column) => column.notNull())
        .addColumn('start_date', 'text', (column) => column.notNull())
        .addUniqueConstraint('diary_template_assignments_athlete', ['template_id', 'athlete_id'])
        .execute();
    },
  },
  {
    name: 'exported documents',
    up: async ({ schema }) => {
      await schema
        .createTable('exported_documents')
        .addColumn('name', 'text', (column) => column.primaryKey())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('expires_at', 'text', (column) => column.notNull())
        .addColumn('contents', 'text', (column) => column.notNull())
        .execute();
    },
  },
  {
    name: 'sessions by their equipment',
    up: (database) =>
      fillColumn(database, 'shooting_session', 'lookup', ({ equipment_id: id }) =>
        typeof id === 'string' ? id.slice(0, 320) : null,
      ),
  },
  {
    name: 'share codes, invitations to shares',
    up: async ({ schema }) => {
      await schema
        .createTable('pending_shares')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('item_type', 'text', (column) => column.notNull())
        .addColumn('item_id', 'text', (column) => column.notNull())
        .addColumn('email', 'text', (column) => column.notNull())
        .addColumn('permission', 'text', (column) => column.notNull())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('expires_at', 'text', (column) => column.notNull())
        .addUniqueConstraint('pending_shares_item_email', ['item_id', 'item_type', 'email'])
        .execute();
      await schema
        .createIndex('pending_shares_email')
        .on('pending_shares')
        .column('email')
        .execute();
      await schema
        .createTable('share_codes')
        .addColumn('code_hash', 'text', (column) => column.primaryKey())
        .addColumn('item_type', 'text', (column) => column.notNull())
        .addColumn('item_id', 'text', (column) => column.notNull())
        .addColumn('permission', 'text', (column) => column.notNull())
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('expires_at', 'text', (column) => column.notNull())
        .addColumn('redeemed_by', 'text')
        .execute();
    },
  },
  {
    name: 'invitations to athletes',
    up: async ({ schema }) => {
      for (const column of ['email', 'token', 'token_hash', 'expires_at']) {
        await schema.alterTable('connections').addColumn(column, 'text').execute();
      }
      for (const column of ['email', 'token_hash']) {
        await schema
          .createIndex(`connections_${column}`)
          .on('connections')
          .column(column)
          .execute();
      }
    },
  },
  {
    name: 'addresses of photos',
    up: async ({ schema }) => {
      await schema.alterTable('photos').addColumn('address', 'text').execute();
      // Without it each look for one would read the photos themselves.
      await schema.createIndex('photos_address').on('photos').column('address').execute();
    },
  },
  {
    name: 'athletes anew for every device',
    up: async (database) => {
      // Some have weights that aren't shared with their users; none know who has full access.
      const last = await database.selectFrom('clock').select('time').executeTakeFirstOrThrow();
      const time = new Date(Math.max(Date.now(), Date.parse(last.time) + 1)).toISOString();
      await database.updateTable('clock').set({ time }).execute();
      await database
        .updateTable('records')
        .set({ changed_at: time })
        .where('type', '=', 'athlete')
        .where('deleted_at', 'is', null)
        .execute();
    },
  },
  {
    name: 'cycles by their start',
    up: async (database) => {
      await fillColumn(database, 'female_cycle', 'lookup', ({ start_date }) =>
        typeof start_date === 'string' ? start_date : null,
      );
      // Whoever sees the phases has to know that they are shared.
      await sql`
        update records set scope = 'cycle:' || id || ':phases' where type = 'cycle_settings'
      `.execute(database);
    },
  },
  {
    name: 'live maps',
    up: async ({ schema }) => {
      await schema
        .createTable('live_maps')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('user_id', 'text', (column) => column.notNull().unique())
        .addColumn('event_id', 'text', (column) => column.notNull())
        .addColumn('code', 'text', (column) => column.notNull())
        .addColumn('code_hash', 'text', (column) => column.notNull().unique())
        .addColumn('started_at', 'text', (column) => column.notNull())
        .addColumn('ends_at', 'text', (column) => column.notNull())
        .execute();
      await schema
        .createTable('live_map_riders')
        .addColumn('id', 'text', (column) => column.primaryKey())
        .addColumn('live_map_id', 'text', (column) =>
          column.notNull().references('live_maps.id').onDelete('cascade'),
        )
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('number', 'integer', (column) => column.notNull())
        .addColumn('joined_at', 'text', (column) => column.notNull())
        .addColumn('left_at', 'text')
        .addColumn('placed_at', 'text')
        .addUniqueConstraint('live_map_riders_user', ['live_map_id', 'user_id'])
        .execute();
      await schema
        .createTable('live_map_points')
        .addColumn('rider_id', 'text', (column) =>
          column.notNull().references('live_map_riders.id').onDelete('cascade'),
        )
        .addColumn('captured_at', 'text', (column) => column.notNull())
        .addColumn('lat', 'double precision', (column) => column.notNull())
        .addColumn('lng', 'double precision', (column) => column.notNull())
        .addColumn('accuracy_m', 'double precision')
        .addColumn('distance_m', 'integer')
        .addColumn('elapsed_seconds', 'integer')
        .addPrimaryKeyConstraint('live_map_points_key', ['rider_id', 'captured_at'])
        .execute();
    },
  },
  {
    name: 'sessions of deleted accounts',
    up: async ({ schema }) => {
      await schema
        .createTable('deleted_sessions')
        .addColumn('token_hash', 'text', (column) => column.primaryKey())
        .addColumn('deleted_at', 'text', (column) => column.notNull())
        .execute();
    },
  },
  {
    name: 'sessions ended from another device',
    up: async ({ schema }) => {
      await schema
        .alterTable('deleted_sessions')
        .addColumn('error_code', 'text', (column) => column.notNull().defaultTo('ACCOUNT_DELETED'))
        .execute();
    },
  },
  {
    name: 'when records were added',
    up: async ({ schema }) => {
      await schema.alterTable('records').addColumn('added_at', 'text').execute();
    },
  },
  {
    name: 'restarts',
    up: async ({ schema }) => {
      await schema
        .createTable('restarts')
        .addColumn('last_time', 'text', (column) => column.notNull())
        .addColumn('last_revision', 'integer', (column) => column.notNull())
        .addColumn('time', 'text', (column) => column.primaryKey())
        .addColumn('revision', 'integer', (column) => column.notNull().unique())
        .execute();
    },
  },
  {
    name: 'withdrawn consents of parents',
    up: async ({ schema }) => {
      await schema.alterTable('parental_consents').addColumn('withdrawn_at', 'text').execute();
    },
  },
  {
    name: 'devices that have signed in before',
    up: async (database) => {
      await database.schema
        .createTable('known_devices')
        .addColumn('user_id', 'text', (column) => column.notNull())
        .addColumn('device_id', 'text', (column) => column.notNull())
        .addColumn('signed_in_at', 'text', (column) => column.notNull())
        .addPrimaryKeyConstraint('known_devices_key', ['user_id', 'device_id'])
        .execute();
      await database
        .insertInto('known_devices')
        .columns(['user_id', 'device_id', 'signed_in_at'])
        .expression(
          database
            .selectFrom('sessions')
            .select(({ fn }) => ['user_id', 'device_id', fn.max('created_at').as('signed_in_at')])
            .groupBy(['user_id', 'device_id']),
        )
        .execute();
    },
  },
  {
    name: 'who sees a scope',
    up: async ({ schema }) => {
      await schema.createIndex('views_scope').on('views').column('scope').execute();
    },
  },
  {
    name: 'who recorded what of themselves',
    up: async (database) => {
      await database.schema.alterTable('records').addColumn('person_id', 'text').execute();
      // As far as it is known: what phones imported, and whatever lies in a profile that stands for its author.
      await sql`
        update records set person_id = owner_id
        where type in (
          'daily_sleep', 'fitness_metric', 'female_cycle', 'female_cycle_bbt', 'cycle_settings'
        ) and (
          data like '%"health_source_id":"%'
          or exists (
            select 1 from connections
            where connections.athlete_id = records.athlete_id
              and connections.user_id = records.owner_id
              and connections.status in ('accepted', 'ended')
          )
          or (
            athlete_id = (select my_athlete_id from users where users.id = records.owner_id)
            and not exists (
              select 1 from connections
              where connections.athlete_id = records.athlete_id
                and connections.status in ('accepted', 'ended')
            )
          )
        )
      `.execute(database);
      await sql`
        update records set person_id = owner_id
        where type = 'athlete'
          and id = (select my_athlete_id from users where users.id = records.owner_id)
          and not exists (
            select 1 from connections
            where connections.athlete_id = records.id
              and connections.status in ('accepted', 'ended')
          )
      `.execute(database);
      await database.schema
        .createIndex('records_person_id')
        .on('records')
        .column('person_id')
        .execute();
    },
  },
  {
    name: 'ids of the profiles that users may make of themselves',
    up: async (database) => {
      const users = await database.selectFrom('users').select(['id', 'preferences']).execute();
      for (const { id, preferences } of users) {
        const changed = { ...JSON.parse(preferences), next_profile_id: randomUUID() };
        await database
          .updateTable('users')
          .set({ preferences: JSON.stringify(changed) })
          .where('id', '=', id)
          .execute();
      }
    },
  },
  {
    name: 'what an athlete has of one day',
    up: async ({ schema }) => {
      // With the type: SQLite took the index of athletes and types instead, and read all years for each value.
      await schema
        .createIndex('records_lookup_athlete_id_type')
        .on('records')
        .columns(['lookup', 'athlete_id', 'type'])
        .execute();
      await schema.dropIndex('records_lookup_athlete_id').execute();
    },
  },
  {
    name: 'limits that are over',
    up: async ({ schema }) => {
      await schema
        .createIndex('request_limits_ends_at')
        .on('request_limits')
        .column('ends_at')
        .execute();
    },
  },
  {
    name: 'what an earlier database gave out',
    up: async (database) => {
      const { time, revision: last } = await database
        .selectFrom('clock')
        .selectAll()
        .executeTakeFirstOrThrow();
      if (last > 0) return;
      // A new one may stand in for one that was lost: whatever devices have from before its first moment counts as lost,
      // see `restarts.ts`. Its revisions begin above those of any other since 2026, which has had two a second and a
      // thousand for each start.
      const seconds = (Date.parse(time) - Date.parse('2026-01-01T00:00:00Z')) / 1000;
      const revision = Math.max(1, Math.ceil(seconds * 3));
      await database.updateTable('clock').set({ revision }).execute();
      const beginning = { last_time: new Date(0).toISOString(), last_revision: 0 };
      await database
        .insertInto('restarts')
        .values({ ...beginning, time, revision })
        .execute();
    },
  },
  {
    name: 'few records among very many',
    up: async ({ schema }) => {
      await schema
        .createIndex('records_scope_type_changed_at')
        .on('records')
        .columns(['scope', 'type', 'changed_at'])
        .execute();
      await schema
        .createIndex('records_athlete_id_type_day_id')
        .on('records')
        .columns(['athlete_id', 'type', 'day', 'id'])
        .execute();
      await schema.dropIndex('records_athlete_id_type_day').execute();
    },
  },
  {
    name: 'what is left of an athlete',
    up: async ({ schema }) => {
      await schema
        .createIndex('records_living')
        .on('records')
        .columns(['athlete_id', 'type'])
        .where(sql`deleted_at`, 'is', null)
        .execute();
    },
  },
  {
    name: 'imported values on their own days',
    up: async (database) => {
      for (const column of ['day', 'lookup'] as const) {
        await fillColumn(database, 'fitness_metric', column, (data) => {
          const day = metricDay(data as unknown as FitnessMetric);
          return String(data.measured_at).startsWith(String(day)) ? null : day;
        });
      }
    },
  },
  {
    name: 'what the machine’s clock said',
    up: async ({ schema }) => {
      await schema.alterTable('clock').addColumn('machine_time', 'text').execute();
    },
  },
  {
    name: 'what is left to erase',
    up: async ({ schema }) => {
      await schema
        .createIndex('records_buried')
        .on('records')
        .columns(['athlete_id', 'type'])
        .where(sql`deleted_at`, 'is not', null)
        .where(sql`data`, '!=', sql.lit('{}'))
        .execute();
    },
  },
  {
    name: 'what was withheld when a connection ended',
    up: async (database) => {
      await sql`
        update connections set status = 'withheld'
        where status = 'ended' and user_id in (
          select user_id from processing_limits
          where purpose in ('sharing', 'coach_access', 'coach_sharing')
        ) and exists (
          select 1 from records
          where records.athlete_id = connections.athlete_id
            and records.owner_id = connections.user_id
            and records.deleted_at is null
        )
      `.execute(database);
    },
  },
];
