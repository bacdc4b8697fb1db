import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { bibsOf, type EventAthlete } from './model/eventAthlete';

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
  // Older rows may hold a number.
  const written = (text: unknown) => String(text ?? '').trim();
  const wanted = written(bib);
  if (!wanted) return '';
  return [...bibs]
    .filter(([id, other]) => id !== athleteId && written(other) === wanted)
    .flatMap(([id]) => rowsBy(athletes, 'id', id).map(athleteName))
    .join(', ');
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
