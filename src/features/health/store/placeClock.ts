/** As the health store tells it of a record. */
export interface ZoneOffset {
  totalSeconds: number;
}

/** By so many milliseconds the clock there was ahead of this device's; null where the store doesn't tell. */
export function aheadOfDevice(time: Date, zone: ZoneOffset | null | undefined): number | null {
  if (typeof zone?.totalSeconds !== 'number') return null;
  const behindUtc = (clock: Date) => clock.getTimezoneOffset() * 60_000;
  const there = +time + zone.totalSeconds * 1000;
  // This device's clock shows that hour at another moment, and may have been changed between the two.
  return there + behindUtc(new Date(there + behindUtc(time))) - +time;
}

interface Session {
  startTime: string;
  endTime: string;
  startZoneOffset?: ZoneOffset | null;
  endZoneOffset?: ZoneOffset | null;
}

/** Clocks that are changed in the night differ by an hour. */
export const isFlight = ({ startZoneOffset: start, endZoneOffset: end }: Partial<Session>) =>
  Boolean(start && end && Math.abs(start.totalSeconds - end.totalSeconds) > 3600);

/**
 * By which a night's beginning is told. Who flew meanwhile has all of it by the clock there, or its times would tell
 * another length.
 */
export const zoneAtStart = (session: Partial<Session>) =>
  session.startZoneOffset && !isFlight(session) ? session.startZoneOffset : session.endZoneOffset;

/** An app that doesn't tell the place was where another one was at that time. */
export function withPlaces<Row extends Pick<Session, 'startTime' | 'endTime'>>(
  sessions: readonly Row[],
): (Row & Session)[] {
  const rows = sessions as readonly (Row & Session)[];
  const timed = rows.map((row) => ({
    row,
    start: Date.parse(row.startTime),
    end: Date.parse(row.endTime),
  }));
  const placed = timed.filter(({ row }) => row.startZoneOffset && row.endZoneOffset);
  return timed.map(({ row, start, end }) => {
    if (row.startZoneOffset || row.endZoneOffset) return row;
    const beside = placed.find((other) => other.start < end && other.end > start);
    if (!beside) return row;
    const { startZoneOffset, endZoneOffset } = beside.row;
    return { ...row, startZoneOffset, endZoneOffset };
  });
}

/** The diary has a workout on the day that it was there. */
export const localStartOf = (workout: { startDate: Date; localStart?: Date }): Date =>
  workout.localStart ?? workout.startDate;
