import { addDays, toDateString } from '@/shared/days';

export const dayBefore = (days: number) => toDateString(addDays(new Date(), -days));

/** Ida's, of five shots, of which those named miss. */
export function bout(id: string, changes: object, misses: number[] = []) {
  return {
    id,
    athlete_id: 'ida',
    type: 'race',
    stance: 'prone',
    session_date: dayBefore(7),
    shots: [1, 2, 3, 4, 5].map((shot_number) => ({
      id: `${id} ${shot_number}`,
      shooting_session_id: id,
      target_number: 1,
      shot_number,
      position_x: misses.includes(shot_number) ? 2 : 50,
      position_y: 50,
    })),
    ...changes,
  };
}
