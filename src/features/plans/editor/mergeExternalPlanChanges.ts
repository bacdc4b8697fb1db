import type { TrainingWeek } from '../model/trainingPlan';
import {
  createEmptySession,
  createEmptyWeek,
  type PlanSessionForm,
  type PlanWeekForm,
  sessionToForm,
  weekToForm,
} from './planForms';

/** What the user removed in an open form. */
interface Removed {
  weekIds?: Iterable<string>;
  sessionIds?: Iterable<string>;
}

/**
 * Brings what was added elsewhere into the weeks of an open form, and puts sessions that were moved
 * elsewhere into their new week. What the form holds stays as it is, and what the user removed stays
 * away: it is named, or missing in `weeks`, but not in those that were `shown`.
 */
export function mergeExternalPlanChanges(
  weeks: readonly PlanWeekForm[],
  stored: readonly TrainingWeek[] = [],
  shownOrRemoved: readonly PlanWeekForm[] | Removed = weeks,
): { weeks: readonly PlanWeekForm[]; changed: boolean } {
  const storedWeeks = new Map(stored.map((week) => [week.id, week]));
  const isAsStored = ({ id, sessions }: PlanWeekForm) => {
    const week = storedWeeks.get(id);
    const rows = week?.plannedSessions ?? [];
    return (
      week !== undefined &&
      sessions.length === rows.length &&
      sessions.every((session, place) => session.id === rows[place]!.id)
    );
  };
  // Most often nobody else was at it: 500 sessions need not be sorted then.
  if (weeks.length === stored.length && weeks.every(isAsStored)) return { weeks, changed: false };

  const shown = 'length' in shownOrRemoved ? shownOrRemoved : withRemoved(weeks, shownOrRemoved);
  const known = new Set([...weeks, ...shown].map(({ id }) => id));
  const all = [...weeks];
  for (const week of [...stored].sort((one, other) => one.week_number - other.week_number)) {
    if (known.has(week.id)) continue;
    all.splice(Math.max(0, week.week_number - 1), 0, { ...weekToForm(week), sessions: [] });
  }

  const weekOf = new Map(
    all.flatMap(({ id }) =>
      (storedWeeks.get(id)?.plannedSessions ?? []).map((session) => [session.id, id]),
    ),
  );
  const own = sessionsById(weeks);
  const before = sessionsById(shown);
  const merged = all.map((week) => {
    const staying = week.sessions.filter(({ id }) => (weekOf.get(id) ?? week.id) === week.id);
    const present = new Set(staying.map(({ id }) => id));
    const coming = (storedWeeks.get(week.id)?.plannedSessions ?? []).flatMap((session) => {
      if (present.has(session.id)) return [];
      const [mine, asShown] = [own.get(session.id), before.get(session.id)];
      if (!mine) return asShown ? [] : sessionToForm(session);
      const isDayMine = mine.day_of_week !== asShown?.day_of_week;
      return isDayMine ? mine : { ...mine, day_of_week: session.day_of_week };
    });
    if (coming.length === 0 && staying.length === week.sessions.length) return week;
    return { ...week, sessions: [...staying, ...coming] };
  });
  const changed = merged.some((week, place) => week !== weeks[place]);
  return changed ? { weeks: merged, changed } : { weeks, changed };
}

const withRemoved = (
  weeks: readonly PlanWeekForm[],
  { weekIds = [], sessionIds = [] }: Removed,
): readonly PlanWeekForm[] => [
  ...weeks,
  ...Array.from(weekIds, (id) => weekToForm({ id })),
  { ...createEmptyWeek(), sessions: Array.from(sessionIds, (id) => createEmptySession(id)) },
];

export function sessionsById(weeks: readonly PlanWeekForm[]): Map<string, PlanSessionForm> {
  return new Map(weeks.flatMap(({ sessions }) => sessions.map((session) => [session.id, session])));
}
