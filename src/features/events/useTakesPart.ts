import { useTranslation } from 'react-i18next';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { ownConnection } from '@/features/athletes/ownConnection';
import type { Event } from './model/event';

/** Tells of an event that came through an athlete whether the user is that athlete. */
export function useTakesPart(): (event: Pick<Event, 'derived_athlete_ids'>) => boolean {
  const own = useStore(
    useShallow((state) => [ownConnection(state)?.athlete_id, state.user?.my_athlete_id]),
  );
  return ({ derived_athlete_ids: ids = [] }) => ids.some((id) => own.includes(id));
}

/** Says of such an event in a word why the user sees it. */
export function useDerivedText(): (event: Pick<Event, 'derived_athlete_ids'>) => string {
  const { t } = useTranslation();
  const takesPart = useTakesPart();
  return (event) => t(takesPart(event) ? 'events.takingPart' : 'events.viaSharedAthlete');
}
