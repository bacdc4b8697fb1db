import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { bibsOf, type EventAthlete } from './model/eventAthlete';

/** Older rows may hold a number. */
const written = (bib: unknown) => String(bib ?? '').trim();

/**
 * The names of the others at the event who have the same bib. Some races give one to several athletes, but mostly
 * it is mistyped.
 */
export function othersWithBib(
  bibs: ReadonlyMap<string, string>,
  athletes: readonly Athlete[],
  athleteId: string,
  bib: string | null | undefined,
): string {
  const wanted = written(bib);
  if (!wanted) return '';
  return [...bibs]
    .filter(([id, other]) => id !== athleteId && written(other) === wanted)
    .flatMap(([id]) => rowsBy(athletes, 'id', id).map(athleteName))
    .join(', ');
}

/** By athlete: of those whose bib somebody else at the event has, too. Two coaches may have given it offline. */
export function sharedBibs(
  entries: readonly EventAthlete[],
  athletes: readonly Athlete[],
): ReadonlyMap<string, string> {
  const bibs = bibsOf(entries);
  const isRepeated = bibs.size > new Set([...bibs.values()].map(written)).size;
  if (!isRepeated) return new Map();
  return new Map([...bibs].map(([id, bib]) => [id, othersWithBib(bibs, athletes, id, bib)]));
}

/** What stands below a bib that somebody else at the event has, too. */
export function useSharedBib(entry: EventAthlete, bib: string): string | undefined {
  const { t } = useTranslation();
  const names = useStore(({ eventAthletes, athletes }) => {
    const bibs = bibsOf(rowsBy(eventAthletes, 'event_id', entry.event_id));
    return othersWithBib(bibs, athletes, entry.athlete_id, bib);
  });
  return names ? t('events.sharedBib', { names }) : undefined;
}
