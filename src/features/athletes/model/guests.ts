import type { Athlete } from './athlete';

type Guest = Pick<Athlete, 'is_guest' | 'guest_event_id' | 'is_shared'>;

/**
 * Another coach's athlete, whom the user sees because an event is shared. The server sends the name alone
 * and calls the athlete a guest, so that no list besides the event's has them.
 */
export const isFromStartList = ({ is_guest, guest_event_id, is_shared }: Guest): boolean =>
  is_guest === true && is_shared === true && !guest_event_id;

/** Made for one event, and called a guest there. */
export const isGuest = (athlete: Guest): boolean =>
  athlete.is_guest === true && !isFromStartList(athlete);
