import type { FitnessMetric } from '@/features/health/model/fitnessMetric';
import { metricDay } from '@/features/health/model/metricDay';
import { cycleScope, diaryScope, healthScope, publicScope, rootScope, userScope } from './access';
import { type Item, type RecordKind, rootOfParent, rootTypes } from './recordKinds';
import type { StoredRecord } from './records';

type Placement = Pick<
  StoredRecord,
  'scope' | 'athlete_id' | 'parent_id' | 'second_parent_id' | 'lookup' | 'day'
>;

const text = (value: unknown) => (typeof value === 'string' ? value : null);

/** Where a record hangs, and so who sees it. The parents are in the order of its kind. */
export function placementOf(
  kind: RecordKind,
  item: Item,
  ownerId: string,
  parents: readonly (StoredRecord | undefined)[],
  stored?: StoredRecord,
): Placement {
  const ids = kind.parents.map((parent, index) => parents[index]?.id ?? text(item[parent.field]));
  const [first] = parents;
  const parent_id = ids[0] ?? null;
  // Only a checked parent says whose record it is, never a field that merely has the name.
  const athlete = kind.parents.findIndex(({ type }) => type === 'athlete');
  const athlete_id = (athlete < 0 ? first?.athlete_id : ids[athlete]) ?? null;
  return {
    scope: scopeOf(kind, item, ownerId, athlete_id, parent_id, first),
    athlete_id,
    parent_id,
    second_parent_id: ids[1] ?? null,
    lookup: lookupOf(kind, item),
    day: kind.day ? dayIn(kind, item) : (first?.day ?? null),
    // A former guest's event.
    ...(kind.type === 'athlete' &&
      stored?.second_parent_id && {
        parent_id: stored.parent_id,
        second_parent_id: stored.second_parent_id,
      }),
  };
}

/** Some fields hold an instant. */
const dayOf = (value: unknown) => text(value)?.match(/^\d{4}-\d\d-\d\d/)?.[0] ?? null;

const dayIn = ({ type, day }: RecordKind, item: Item) =>
  type === 'fitness_metric' ? metricDay(item as unknown as FitnessMetric) : dayOf(item[day!]);

function lookupOf(kind: RecordKind, item: Item): string | null {
  if (kind.isOneADay) return text(item.date);
  if (kind.type === 'shooting_session') return text(item.equipment_id)?.slice(0, 320) || null;
  if (kind.type === 'diary_activity') return text(item.health_source_id)?.slice(0, 320) || null;
  if (kind.type === 'diary_entry') {
    return item.entry_type === 'daily_check_in' ? dayOf(item.entry_date) : null;
  }
  if (kind.type === 'female_cycle') return text(item.start_date);
  if (kind.type === 'fitness_metric') return dayIn(kind, item);
  return kind.type === 'athlete' ? emailLookup(text(item.email)) : null;
}

/** Addresses count without regard to letter case. */
export const emailLookup = (email: string | null) =>
  // PostgreSQL refuses to index long texts.
  email?.trim().toLowerCase().slice(0, 320) || null;

function scopeOf(
  kind: RecordKind,
  item: Item,
  ownerId: string,
  athleteId: string | null,
  parentId: string | null,
  parent: StoredRecord | undefined,
): string {
  if (rootTypes.has(kind.type)) return rootScope(kind.type, item.id);
  const root = rootOfParent(kind);
  if (root) return rootScope(root, parentId!);
  switch (kind.type) {
    case 'diary_entry':
      return diaryScope(athleteId!, item.visibility, ownerId);
    case 'zeroing_cell':
    case 'diary_activity':
    case 'diary_entry_shooting_session':
    case 'plan_completion':
      return parent!.scope;
    case 'daily_sleep':
      return healthScope(athleteId!, 'sleep');
    case 'fitness_metric':
      return healthScope(athleteId!, String(item.metric_type));
    case 'female_cycle':
    case 'cycle_settings':
      return cycleScope(athleteId!, 'phases');
    case 'female_cycle_bbt':
      return cycleScope(athleteId!, 'all');
    default:
      if (athleteId) return rootScope('athlete', athleteId);
      // Only plans can do without an athlete.
      return item.is_public === true ? publicScope : userScope(ownerId);
  }
}
