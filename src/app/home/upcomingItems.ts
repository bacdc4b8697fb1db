import type { TFunction } from 'i18next';
import { rowsBy } from '@/data/rows';
import type { AppState } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { isArchivedAthlete } from '@/features/athletes/model/rosterOrder';
import type { Event } from '@/features/events/model/event';
import { lastDayOf } from '@/features/events/model/eventDates';
import { getEventTypeColor, getEventTypeLabel } from '@/features/events/model/eventTypes';
import { currentAvailabilityIn } from '@/features/health/model/availability';
import { selectActivePlan, selectPlannedSessionsForDate } from '@/features/plans/model/activePlan';
import { getSessionCategoryColor, sessionTitle } from '@/features/plans/model/sessionTypes';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import { addDays, parseDate, toDateString } from '@/shared/days';
import type { Palette } from '@/ui/theme/tokens';

/** A row of the lists of coming and recent days. */
export type UpcomingItem = {
  id: string;
  date: string;
  title: string;
  subtitle?: string | null;
  /** An event that is seen only because an athlete of ours takes part. */
  derived?: boolean;
  derived_athlete_ids?: string[];
  color: string;
  badge: string;
} & (
  | { type: 'event'; data: Event }
  | { type: 'planned'; data: { session: PlannedSession; planId: string } }
  | { type: 'birthday'; data: Athlete }
);

export type HomeRecords = Pick<
  AppState,
  'events' | 'athletes' | 'trainingPlans' | 'planCompletions' | 'athleteAvailabilities'
>;

interface Look {
  t: TFunction;
  colors: Palette;
}

const UPCOMING_DAYS = 5;
const RECENT_DAYS = 2;
const BIRTHDAY_COLOR = '#FF69B4';

/** From today on, the earliest first; of one day events, then planned sessions, then birthdays. */
export function upcomingItems(records: HomeRecords, today: string, look: Look): UpcomingItem[] {
  const days = daysAround(today, 0, UPCOMING_DAYS);
  return [
    ...records.events.flatMap((event) => {
      // A camp stays until its last day.
      const isRunning = event.event_date < today && lastDayOf(event) >= today;
      const date = isRunning ? today : event.event_date;
      if (!days.includes(date)) return [];
      return {
        ...eventItem(event, date, look),
        derived: event.is_derived === true,
        derived_athlete_ids: event.derived_athlete_ids,
      };
    }),
    ...plannedItems(records, days, look),
    ...birthdayItems(records.athletes, days, look),
  ].sort((a, b) => a.date.localeCompare(b.date));
}

/** The first of them; a squad's planned sessions push out no event. */
export function itemsWithRoom(items: readonly UpcomingItem[], room: number): UpcomingItem[] {
  const isEvent = ({ type }: UpcomingItem) => type === 'event';
  const events = items.filter(isEvent).slice(0, room);
  const others = items.filter((item) => !isEvent(item)).slice(0, room - events.length);
  const shown = new Set([...events, ...others]);
  return items.filter((item) => shown.has(item));
}

/** The events that ended in the days before today, the latest first. */
export function recentItems(events: readonly Event[], today: string, look: Look): UpcomingItem[] {
  const days = daysAround(today, -RECENT_DAYS, -1);
  return events
    .filter((event) => days.includes(lastDayOf(event)))
    .map((event) => eventItem(event, lastDayOf(event), look))
    .sort((a, b) => b.date.localeCompare(a.date));
}

function daysAround(today: string, first: number, last: number): string[] {
  return Array.from({ length: last - first + 1 }, (_, index) =>
    toDateString(addDays(parseDate(today), first + index)),
  );
}

function eventItem(event: Event, date: string, { colors }: Look): UpcomingItem {
  return {
    id: `event-${event.id}`,
    type: 'event',
    date,
    title: event.name,
    subtitle: event.location,
    color: getEventTypeColor(event.event_type, colors),
    badge: getEventTypeLabel(event.event_type),
    data: event,
  };
}

/** What is not yet done, athlete by athlete; nothing while one is ill, injured or away, nor once one has left. */
function plannedItems(
  { athletes, trainingPlans, planCompletions, athleteAvailabilities }: HomeRecords,
  days: string[],
  { t }: Look,
): UpcomingItem[] {
  const isDone = ({ id }: PlannedSession) =>
    rowsBy(planCompletions, 'planned_session_id', id)[0]?.status === 'completed';
  const itemsOfDay = (athlete: Athlete, day: string): UpcomingItem[] => {
    const plan = selectActivePlan(trainingPlans, athlete.id, day);
    if (!plan || currentAvailabilityIn(athleteAvailabilities, athlete.id, day)) return [];
    return selectPlannedSessionsForDate([plan], athlete.id, day)
      .filter((session) => !isDone(session))
      .map((session) => ({
        id: `planned-${session.id}-${day}`,
        type: 'planned',
        date: day,
        title: sessionTitle(t, session),
        subtitle: fullName(athlete),
        color: getSessionCategoryColor(session.session_type),
        badge: t('diary.planned'),
        data: { session, planId: plan.id },
      }));
  };
  return athletes
    .filter((athlete) => !isArchivedAthlete(athlete))
    .flatMap((athlete) => days.flatMap((day) => itemsOfDay(athlete, day)));
}

function birthdayItems(athletes: readonly Athlete[], days: string[], { t }: Look): UpcomingItem[] {
  return athletes.flatMap((athlete) => {
    const birthDate = athlete.birth_date;
    const date = birthDate && days.find((day) => isBirthday(birthDate, day));
    if (!date) return [];
    const years = Number(date.slice(0, 4)) - Number(birthDate.slice(0, 4));
    return {
      id: `birthday-${athlete.id}`,
      type: 'birthday',
      date,
      title: fullName(athlete),
      subtitle: t('home.turnsYears', { years }),
      color: BIRTHDAY_COLOR,
      badge: '🎂',
      data: athlete,
    };
  });
}

/** Whoever was born on 29 February celebrates on 1 March in other years. */
function isBirthday(birthDate: string, day: string): boolean {
  const monthAndDay = birthDate.slice(5, 10);
  if (monthAndDay !== '02-29') return day.slice(5) === monthAndDay;
  return day === toDateString(new Date(Number(day.slice(0, 4)), 1, 29));
}

/** A guest may have no last name. */
function fullName({ firstname, lastname }: Athlete): string {
  return `${firstname} ${lastname}`.trim();
}
