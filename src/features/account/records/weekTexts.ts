import type { TrainingPlan } from '@/features/plans/model/trainingPlan';
import { readField } from '@/server/recordDifferences';
import { fieldValue, type Row, type TextContext } from './recordTexts';

const sessionFields = ['day_of_week', 'planned_time', 'title', 'session_type', 'duration_minutes'];
const weekFields = ['name', 'focus', 'intensity', 'notes'];

/**
 * Of a plan's weeks and sessions those that differ from the other version's, a line each. With the ids of
 * those that were edited here, the others are not in question: this device may not have their news yet.
 */
export function weekTexts(
  context: TextContext,
  plan: Row,
  other: Row,
  edited?: ReadonlySet<unknown>,
): string {
  const present = new Set(partsOf(other).map(({ content }) => content));
  return partsOf(plan)
    .filter(({ content, part }) => !present.has(content) && (!edited || edited.has(part.id)))
    .map(({ type, part, week }) => {
      const fields = type === 'training_week' ? weekFields : sessionFields;
      const texts = fields.map((field) => fieldValue(context, type, field, part)).filter(Boolean);
      const number = context.t('records.weekNumber', { number: week });
      return [number, ...texts].join(' · ');
    })
    .join('\n');
}

function partsOf(plan: Row) {
  const weeks = readField(plan, 'weeks') as NonNullable<TrainingPlan['weeks']>;
  return weeks.flatMap(({ plannedSessions = [], ...week }) =>
    [week, ...plannedSessions].map((part) => ({
      type: part === week ? 'training_week' : 'planned_session',
      part: part as unknown as Row,
      week: week.week_number,
      content: contentOf(part),
    })),
  );
}

/** Whatever order the fields have, and whether an empty one is there. */
function contentOf(part: object): string {
  const fields = Object.entries(part).filter(([, value]) => value != null && value !== '');
  return JSON.stringify(fields.sort(([one], [other]) => (one < other ? -1 : 1)));
}
