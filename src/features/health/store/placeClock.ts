import type { HealthSample, HealthWorkout } from './healthStoreTypes';

// Days and hours are those of the place where something was measured. What is known without a time zone counts by this
// device's clock.

/** As the health store tells it of a record. */
export interface ZoneOffset {
  totalSeconds: number;
}

/** By so many milliseconds the clock there was ahead of this device's. */
export function aheadOfDevice(time: Date, zone: ZoneOffset | null | undefined): number {
  if (typeof zone?.totalSeconds !== 'number') return 0;
  const behindUtc = (clock: Date) => clock.getTimezoneOffset() * 60_000;
  const there = +time + zone.totalSeconds * 1000;
  // This device's clock shows that hour at another moment, and may have been changed between the two.
  return there + behindUtc(new Date(there + behindUtc(time))) - +time;
}

/** Of a session, as the store tells them. */
export interface Zones {
  startZoneOffset?: ZoneOffset | null;
  endZoneOffset?: ZoneOffset | null;
}

/** Clocks that are changed in the night differ by an hour. */
export const isFlight = ({ startZoneOffset: start, endZoneOffset: end }: Zones) =>
  Boolean(start && end && Math.abs(start.totalSeconds - end.totalSeconds) > 3600);

/**
 * By which a night's beginning is told. Who flew meanwhile has all of it by the clock there, or its times would tell
 * another length.
 */
export const zoneAtStart = (session: Zones) =>
  session.startZoneOffset && !isFlight(session) ? session.startZoneOffset : session.endZoneOffset;

export const localDateOf = ({ localDate, date }: HealthSample): Date => localDate ?? date;

export const atLocalDate = ({ localDate, ...sample }: HealthSample): HealthSample => ({
  ...sample,
  date: localDate ?? sample.date,
});

/** The diary has a workout on the day that it was there. */
export const localStartOf = ({
  localStart,
  startDate,
}: Pick<HealthWorkout, 'localStart' | 'startDate'>): Date => localStart ?? startDate;
