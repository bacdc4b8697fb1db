import { dayAfter, daysBetween } from '@/shared/days';
import type { SyncedRecord } from '@/shared/records';

/** In the order in which they are offered. */
export const AVAILABILITY_STATES = ['away', 'injured', 'ill'] as const;

/** Only rows from the server say "unavailable". */
export type AvailabilityState = (typeof AVAILABILITY_STATES)[number] | 'unavailable';

/** Days on which an athlete can't train. */
export interface AthleteAvailability extends SyncedRecord {
  athlete_id: string;
  state: AvailabilityState;
  starts_on: string;
  /** The last day; null while the end is open. */
  ends_on: string | null;
  note?: string | null;
  /** The user who recorded the days. */
  created_by?: string | null;
}

export function availabilityCoversDay(
  { starts_on, ends_on }: Pick<AthleteAvailability, 'starts_on' | 'ends_on'>,
  day: string,
): boolean {
  return Boolean(starts_on) && starts_on <= day && (!ends_on || ends_on >= day);
}

/** Since a day, without those on which the athlete was away: none at all while that lasts. */
export function daysIdle(
  blocks: readonly AthleteAvailability[],
  since: string,
  today: string,
): number {
  const isPresentOn = (day: string) => !blocks.some((block) => availabilityCoversDay(block, day));
  if (!isPresentOn(today)) return 0;
  const days = Math.max(daysBetween(since, today), 0);
  return Array.from({ length: days }, (_, index) => dayAfter(since, index + 1)).filter(isPresentOn)
    .length;
}

/** Of a block that covers today. */
export const canEndEarlier = ({ ends_on }: Pick<AthleteAvailability, 'ends_on'>, today: string) =>
  !ends_on || ends_on > today;

/** What is shown of today: an absence that goes on comes before one that ends, or nobody could end it until tomorrow. */
export const shownAvailabilityIn = (
  blocks: readonly AthleteAvailability[],
  athleteId: string,
  today: string,
): AthleteAvailability | null =>
  currentAvailabilityIn(
    blocks.filter((block) => canEndEarlier(block, today)),
    athleteId,
    today,
  ) ?? currentAvailabilityIn(blocks, athleteId, today);

/** Whoever is back this evening was away today, but can train tomorrow. */
export function isLastDayAway(
  blocks: readonly AthleteAvailability[],
  athleteId: string,
  today: string,
): boolean {
  const isAwayOn = (day: string) => currentAvailabilityIn(blocks, athleteId, day) !== null;
  return isAwayOn(today) && !isAwayOn(dayAfter(today));
}

/** The athlete's blocks, newest start first, but for those that were called off before they began. */
export function availabilityHistoryFor(
  blocks: readonly AthleteAvailability[],
  athleteId: string,
): AthleteAvailability[] {
  return blocks
    .filter(
      ({ athlete_id, starts_on, ends_on }) =>
        athlete_id === athleteId && !(ends_on && ends_on < starts_on),
    )
    .sort((a, b) => b.starts_on.localeCompare(a.starts_on));
}

/** Of the blocks that cover the day the one that started last, then the one made last. */
export function currentAvailabilityIn(
  blocks: readonly AthleteAvailability[],
  athleteId: string,
  day: string,
): AthleteAvailability | null {
  const [current] = blocks
    .filter((block) => block.athlete_id === athleteId && availabilityCoversDay(block, day))
    .sort(
      (a, b) =>
        b.starts_on.localeCompare(a.starts_on) ||
        (b.created_at ?? '').localeCompare(a.created_at ?? ''),
    );
  return current ?? null;
}
