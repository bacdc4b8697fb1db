import { sql } from 'kysely';
import { z } from 'zod';
import { ALL_ACTIVITY_TYPES } from '@/features/diary/model/diaryActivity';
import {
  type DiaryTemplate,
  MAX_TEMPLATE_DAYS,
  MAX_TEMPLATE_DESCRIPTION,
  MAX_TEMPLATE_NAME,
  TEMPLATE_ENTRY_TYPES,
} from '@/features/diary/model/diaryTemplate';
import type { Database } from '../database/openDatabase';
import { notFound, Refusal } from '../http/refusal';
import { tooManyKept } from '../http/validation';
import type { Turn } from '../sync/changeAsUser';
import { notAllowed } from '../sync/rights';

const id = z.string().min(1).max(100);
const text = (length: number) =>
  z
    .string()
    .trim()
    .max(length)
    .nullish()
    .transform((value) => value || null);
const amount = <Schema extends z.ZodNumber>(schema: Schema) => schema.nullish().default(null);

const templateDay = z.object({
  id,
  /** May lie beyond the duration. */
  day_offset: z.int().min(0).max(365),
  entry_type: z.enum(TEMPLATE_ENTRY_TYPES),
  notes: text(10_000),
  goals: text(10_000),
  activities: z
    .array(
      z.object({
        id,
        activity_type: z.enum(ALL_ACTIVITY_TYPES),
        intensity: amount(z.int().min(1).max(10)),
        duration_minutes: amount(z.number().min(0)),
        distance_km: amount(z.number().min(0)),
        notes: text(10_000),
      }),
    )
    .default([]),
});

export const sentTemplate = z.object({
  id,
  name: z.string().trim().min(1).max(MAX_TEMPLATE_NAME),
  description: text(MAX_TEMPLATE_DESCRIPTION),
  duration_days: z.int().min(1).max(MAX_TEMPLATE_DAYS),
  entries: z.array(templateDay).max(200),
});

type SentTemplate = z.output<typeof sentTemplate>;

/** By which `shares` names them. */
const sharedAs = 'diary_template';

/** The user's own and those that others share, in the order in which they were made. */
export async function readTemplates(
  database: Database,
  userId: string,
  /** Only this one. */
  id?: string,
): Promise<DiaryTemplate[]> {
  let rows = database
    .selectFrom('diary_templates as template')
    .innerJoin('users as owner', 'owner.id', 'template.user_id')
    .leftJoin('shares as share', (join) =>
      join.onRef('share.item_id', '=', 'template.id').on('share.item_type', '=', sharedAs),
    )
    .select([
      'template.id',
      'template.user_id',
      'template.data',
      'owner.name as owner_name',
      'share.id as share_id',
    ])
    .where(({ and, eb, exists, not, or, selectFrom }) =>
      or([
        eb('template.user_id', '=', userId),
        and([
          eb('share.user_id', '=', userId),
          // As long as an owner has restricted sharing, nobody else sees the items.
          not(
            exists(
              selectFrom('processing_limits as limit')
                .select('limit.since')
                .whereRef('limit.user_id', '=', 'template.user_id')
                .where('limit.purpose', '=', 'sharing'),
            ),
          ),
        ]),
      ]),
    )
    .orderBy('template.created_at');
  if (id !== undefined) rows = rows.where('template.id', '=', id);
  // An own one comes once for each share.
  const templates = new Map<string, DiaryTemplate>();
  for (const { id, user_id, data, owner_name, share_id } of await rows.execute()) {
    templates.set(id, {
      ...(JSON.parse(data) as SentTemplate),
      id,
      user_id,
      is_shared: share_id !== null,
      owner_name: user_id === userId ? null : owner_name,
    });
  }
  return [...templates.values()];
}

export async function findTemplate(
  database: Database,
  userId: string,
  id: string,
): Promise<DiaryTemplate> {
  const [template] = await readTemplates(database, userId, id);
  if (!template) throw new Refusal(404, notFound);
  return template;
}

/** Only the owner may change anything about it. */
export async function requireOwnTemplate(
  { transaction, session }: Turn,
  id: string,
): Promise<void> {
  const { user_id } = await findTemplate(transaction, session.userId, id);
  if (user_id !== session.userId) throw new Refusal(403, notAllowed);
}

/** In bytes, of one user: all are read at once. */
const MOST_KEPT = 10_000_000;

/** Also for a new one that arrives again. */
export async function saveTemplate(turn: Turn, template: SentTemplate): Promise<DiaryTemplate> {
  const { transaction, clock, session } = turn;
  const { id } = template;
  const data = JSON.stringify(template);
  const { bytes } = await transaction
    .selectFrom('diary_templates')
    .select(sql<number | null>`sum(octet_length(data))`.as('bytes'))
    .where('user_id', '=', session.userId)
    .where('id', '!=', id)
    .executeTakeFirstOrThrow();
  if (Number(bytes) + data.length > MOST_KEPT) throw new Refusal(422, tooManyKept);
  const { numInsertedOrUpdatedRows } = await transaction
    .insertInto('diary_templates')
    .values({ id, user_id: session.userId, created_at: clock.time, data })
    .onConflict((conflict) =>
      conflict
        .column('id')
        .doUpdateSet({ data })
        .where('diary_templates.user_id', '=', session.userId),
    )
    .executeTakeFirst();
  if (numInsertedOrUpdatedRows !== 1n) throw new Refusal(403, notAllowed);
  return findTemplate(transaction, session.userId, id);
}

/** With its assignments; the entries that it made stay. */
export async function deleteTemplate(turn: Turn, id: string): Promise<void> {
  await requireOwnTemplate(turn, id);
  const { transaction } = turn;
  await transaction.deleteFrom('diary_templates').where('id', '=', id).execute();
  await transaction
    .deleteFrom('diary_template_assignments')
    .where('template_id', '=', id)
    .execute();
  await transaction
    .deleteFrom('shares')
    .where('item_type', '=', sharedAs)
    .where('item_id', '=', id)
    .execute();
}
