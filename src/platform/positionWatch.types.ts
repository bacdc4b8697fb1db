/** A raw position of the device. */
export interface GpsFix {
  /** Degrees. */
  latitude: number;
  longitude: number;
  /** Metres; null when the device doesn't tell. */
  accuracy: number | null;
  /** Milliseconds since the epoch, by the fix's own clock. */
  timestamp: number;
  /** Metres a second. */
  speed: number | null;
}

export interface PositionListener {
  onFix(fix: GpsFix): void;
  /** The watch goes on, and may yet bring a fix. Browsers tell only here that their user refused. */
  onFailure(why: 'refused' | Error): void;
}

/**
 * About one exact fix a second, until the given function is called. Asks for the permission where that is
 * still open.
 */
export type WatchPosition = (
  listener: PositionListener,
) => Promise<(() => void) | 'missing' | 'refused'>;
