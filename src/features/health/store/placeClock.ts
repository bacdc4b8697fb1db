/** As the health store tells it of a record. */
export interface ZoneOffset {
  totalSeconds: number;
}

/** By so many milliseconds the clock there was ahead of this device's; null where the store doesn't tell. */
export function aheadOfDevice(time: Date, zone: ZoneOffset | null | undefined): number | null {
  if (typeof zone?.totalSeconds !== 'number') return null;
  return (zone.totalSeconds + time.getTimezoneOffset() * 60) * 1000;
}
