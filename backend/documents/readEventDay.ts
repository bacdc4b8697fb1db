import type { Athlete } from '@/features/athletes/model/athlete';
import type { Event } from '@/features/events/model/event';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import type { Language } from '@/i18n/languages';
import { Refusal, type Texts } from '../http/refusal';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';
import { formatDay } from './documentDays';

export type SessionWithShots = ShootingSession & { shots?: Shot[] };

/** What one user sees of an event. */
export interface EventDay {
  event: Event;
  entries: EventAthlete[];
  sessions: SessionWithShots[];
  athletes: ReadonlyMap<string, Athlete>;
}

export const unknownEvent: Texts = {
  en: 'There is no such event, or you can’t see it.',
  cs: 'Taková akce neexistuje, nebo ji nevidíte.',
  de: 'Diesen Termin gibt es nicht, oder Sie können ihn nicht sehen.',
  pl: 'Nie ma takiego wydarzenia lub nie masz do niego dostępu.',
  fr: 'Cet événement n’existe pas, ou vous ne pouvez pas le voir.',
};

/** `wanted` spares the reading of what the document doesn't show. */
export async function readEventDay(
  sight: Sight,
  eventId: string,
  wanted: 'entries' | 'sessions',
): Promise<EventDay> {
  const [event] = await readRecords<Event>(sight, { type: 'event', ids: [eventId] });
  if (!event) throw new Refusal(404, unknownEvent);
  const entries = await readRecords<EventAthlete>(sight, { type: 'event_athlete', eventId });
  const sessions =
    wanted === 'sessions'
      ? await readRecords<SessionWithShots>(sight, { type: 'shooting_session', eventId })
      : [];
  const ids = new Set([...entries, ...sessions].map(({ athlete_id }) => athlete_id));
  const athletes = await readRecords<Athlete>(sight, { type: 'athlete', ids });
  return {
    event,
    entries,
    sessions,
    athletes: new Map(athletes.map((athlete) => [athlete.id, athlete])),
  };
}

export const athleteName = (athlete: Athlete | undefined): string =>
  `${athlete?.firstname ?? ''} ${athlete?.lastname ?? ''}`.trim();

/** "12 Jan 2026 – 14 Jan 2026 · Ruhpolding" */
export function aboutEvent({ event_date, end_date, location }: Event, language: Language): string {
  const days = [event_date, end_date === event_date ? null : end_date];
  const range = days.map((day) => formatDay(day, language)).filter(Boolean);
  return [range.join(' – '), location].filter(Boolean).join(' · ');
}
