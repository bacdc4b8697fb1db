import { recordKinds } from '@/shared/recordKinds';
import { makePlannedSession, makeShot, makeTrainingWeek } from '@/testing/factories';
import { recordFields } from '../sync/recordFields';
import { oneOfEachKind } from './oneOfEachKind';
import type { Changes } from './signIn';

type Fields = Record<string, unknown>;

const pick = (row: object, fields: readonly string[]): Fields =>
  Object.fromEntries(Object.entries(row).filter(([field]) => fields.includes(field)));

const requiredOf = new Map(
  Object.entries(oneOfEachKind).map(([name, sample]) => {
    const { list, type } = recordKinds[name as keyof typeof oneOfEachKind];
    const checks = Object.entries(recordFields[type]);
    const required = checks.flatMap(([field, check]) => (check(undefined) ? [] : field));
    const lastname = type === 'athlete' && { lastname: '' };
    return [list as string, { ...pick(sample, required), ...lastname }];
  }),
);

const parts: Record<string, Fields> = {
  shots: pick(makeShot(), ['target_number', 'shot_number', 'position_x', 'position_y']),
  weeks: pick(makeTrainingWeek(), ['week_number']),
  planned_sessions: pick(makePlannedSession(), ['session_type', 'day_of_week']),
};

function withParts(row: Fields): Fields {
  const filled = { ...row };
  for (const [field, required] of Object.entries(parts)) {
    const rows = row[field];
    if (!Array.isArray(rows)) continue;
    filled[field] = rows.map((part) => (part.deleted ? part : withParts({ ...required, ...part })));
  }
  return filled;
}

/** Tests name only the fields that they are about. */
export function withRequiredFields(changes: Changes): Changes {
  return Object.fromEntries(
    Object.entries(changes).map(([list, rows]) => [
      list,
      rows.map((row) =>
        row.deleted ? row : ({ ...requiredOf.get(list), ...withParts(row) } as typeof row),
      ),
    ]),
  );
}
