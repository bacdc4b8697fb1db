import { memo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import type { Event } from '../model/event';
import { rosterAthleteIdsForEvent } from '../rosterAthleteIdsForEvent';
import type { EventRowActions } from './eventRowActions';
import { SwipeableEventRow } from './SwipeableEventRow';

interface Props {
  event: Event;
  actions: EventRowActions;
}

/** Counts by itself who takes part and what was shot. */
export const EventRow = memo(function EventRow({ event, actions }: Props) {
  const athleteCount = useStore(
    (state) => rosterAthleteIdsForEvent(event, state.eventAthletes).length,
  );
  const sessionCount = useStore(
    (state) => filterLiveSessions(rowsBy(state.shootingSessions, 'event_id', event.id)).length,
  );
  return (
    <SwipeableEventRow
      event={event}
      athleteCount={athleteCount}
      sessionCount={sessionCount}
      onPress={actions.open}
      onOffer={actions.offer}
      onEdit={actions.edit}
      onDelete={actions.remove}
    />
  );
});
