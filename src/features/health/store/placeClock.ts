/** As the health store tells it of a record. */
export interface ZoneOffset {
  totalSeconds: number;
}

/** By so many milliseconds the clock there was ahead of this device's; null where the store doesn't tell. */
export function aheadOfDevice(time: Date, zone: ZoneOffset | null | undefined): number | null {
  if (typeof zone?.totalSeconds !== 'number') return null;
  return (zone.totalSeconds + time.getTimezoneOffset() * 60) * 1000;
}

interface Session {
  startTime: string;
  endTime: string;
  startZoneOffset?: ZoneOffset | null;
  endZoneOffset?: ZoneOffset | null;
}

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
