import { watchPosition } from '@/platform/positionWatch';
import type { GpsFix } from '@/platform/positionWatch.types';
import { logger } from '@/shared/logger';
import { DistanceAccumulator } from './model/distanceAccumulator';
import { PaceTracker } from './model/paceTracker';

/** Metres. Fixes this good are worth being called a track. */
const TRACKING_ACCURACY = 20;

export type GpsStatus = 'acquiring' | 'tracking' | 'denied' | 'unavailable';

export interface GpsDistanceUpdate {
  /** Since the start. */
  metres: number;
  status: GpsStatus;
  /** Of the last fix, in metres. */
  accuracy?: number | null;
  paceSecondsPerKm?: number | null;
}

type Report = (update: GpsDistanceUpdate) => void;
type FixSink = (fix: GpsFix) => void;

/** How far the device has come since the start, and how fast. */
export class GpsDistanceSource {
  private readonly accumulator = new DistanceAccumulator();
  private readonly pace = new PaceTracker();
  private stopWatch: (() => void) | null = null;
  /** Rises with each start and stop: what an earlier run still hears is not for this one. */
  private generation = 0;
  private status: GpsStatus = 'acquiring';
  private fixSink: FixSink | null = null;

  /** Begins at zero, and without the sink of the last run. */
  async start(report: Report): Promise<void> {
    this.stop();
    const { generation } = this;
    const isCurrent = () => generation === this.generation;
    this.accumulator.reset();
    this.pace.reset();
    this.status = 'acquiring';
    const watch = await watchPosition({
      onFix: (fix) => isCurrent() && this.take(fix, report),
      onFailure: (why) => isCurrent() && this.fail(why, report),
    }).catch((error: Error) => error);
    if (!isCurrent()) {
      logger.debug('[GpsDistanceSource] start() superseded while awaiting permission');
      if (typeof watch === 'function') watch();
      return;
    }
    if (typeof watch === 'function') {
      this.stopWatch = watch;
    } else if (watch === 'missing') {
      logger.warn('[GpsDistanceSource] Native geolocation module missing from this build');
      this.status = 'unavailable';
      report({ metres: 0, status: this.status, paceSecondsPerKm: null });
    } else {
      this.fail(watch, report);
    }
  }

  /** Reports nothing. */
  stop(): void {
    this.fixSink = null;
    this.generation += 1;
    this.stopWatch?.();
    this.stopWatch = null;
  }

  /** Gets every fix from now on, also those that add no distance. Set it after `start`. */
  setFixSink(sink: FixSink | null): void {
    this.fixSink = sink;
  }

  private take(fix: GpsFix, report: Report): void {
    const accuracy = fix.accuracy ?? Infinity;
    const metres = this.accumulator.add({ ...fix, accuracy });
    const paceSecondsPerKm = this.pace.add(metres, fix.timestamp);
    // A failure in passing is over with the next fix.
    if (this.status !== 'tracking') {
      this.status = accuracy <= TRACKING_ACCURACY ? 'tracking' : 'acquiring';
    }
    report({ metres, status: this.status, accuracy: fix.accuracy, paceSecondsPerKm });
    try {
      this.fixSink?.(fix);
    } catch (error) {
      logger.warn('[GpsDistanceSource] Fix sink threw:', error);
    }
  }

  private fail(why: 'refused' | Error, report: Report): void {
    if (why !== 'refused') logger.warn('[GpsDistanceSource] Position error:', why.message);
    this.status = why === 'refused' ? 'denied' : 'unavailable';
    const { metres } = this.accumulator.stats;
    report({ metres, status: this.status, paceSecondsPerKm: null });
  }
}
