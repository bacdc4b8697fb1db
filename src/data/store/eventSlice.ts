import type { Athlete } from '@/features/athletes/model/athlete';
import type { Event } from '@/features/events/model/event';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import type { EventShare } from '@/features/sharing/model/shares';
import { dropRow, dropRows } from '../rows';
import { listActions, type SliceCreator } from './slice';

export interface EventSlice {
  setEvents: (events: Event[]) => void;
  addEvent: (event: Event) => void;
  updateEvent: (id: string, patch: Partial<Event>) => void;
  /** With its entries and shares; its zeroing boards stay. */
  deleteEvent: (id: string) => void;
  setEventAthletes: (entries: EventAthlete[]) => void;
  addEventAthlete: (entry: EventAthlete) => void;
  updateEventAthlete: (id: string, patch: Partial<EventAthlete>) => void;
  /** The last entry takes the user's own guest along, unless there are shootings. */
  removeEventAthlete: (id: string) => void;
  setEventShares: (shares: EventShare[]) => void;
  addEventShare: (share: EventShare) => void;
  removeEventShare: (id: string) => void;
}

export const createEventSlice: SliceCreator<EventSlice> = (set) => {
  const events = listActions(set, 'events');
  const entries = listActions(set, 'eventAthletes');
  const shares = listActions(set, 'eventShares');
  return {
    setEvents: events.set,
    addEvent: events.add,
    updateEvent: events.update,
    deleteEvent: (id) =>
      set((state) => ({
        events: dropRow(state.events, id),
        eventAthletes: dropRows(state.eventAthletes, (entry) => entry.event_id === id),
        eventShares: dropRows(state.eventShares, (share) => share.event_id === id),
      })),
    setEventAthletes: entries.set,
    addEventAthlete: entries.add,
    updateEventAthlete: entries.update,
    removeEventAthlete: (id) =>
      set((state) => {
        const entry = state.eventAthletes.find((row) => row.id === id);
        const eventAthletes = dropRow(state.eventAthletes, id);
        const isOfAthlete = (row: { athlete_id: string }) => row.athlete_id === entry?.athlete_id;
        const isNeeded =
          eventAthletes.some(isOfAthlete) || state.shootingSessions.some(isOfAthlete);
        const isLostGuest = ({ id, is_guest, user_id }: Athlete) =>
          id === entry?.athlete_id &&
          is_guest === true &&
          String(user_id) === String(state.user?.id);
        const athletes = isNeeded ? state.athletes : dropRows(state.athletes, isLostGuest);
        return { eventAthletes, athletes };
      }),
    setEventShares: shares.set,
    addEventShare: shares.add,
    removeEventShare: shares.remove,
  };
};
