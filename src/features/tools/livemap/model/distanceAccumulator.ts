import { haversineMetres, type Place } from './haversineMetres';

/** Of a fix; both in metres. A phone that stands still seems to wander by its accuracy. */
const WORST_ACCURACY = 30;
const LEAST_MOVE = 4;
/** Metres a second. Nobody is faster, but a fix that was wrong makes it look so. */
const FASTEST = 30;

interface DistanceSample extends Place {
  /** Metres; infinite when the platform gave none. */
  accuracy: number;
  /** Milliseconds. */
  timestamp: number;
}

/** Adds up the way between fixes, without the noise of standing. */
export class DistanceAccumulator {
  private metres = 0;
  private accepted = 0;
  private rejected = 0;
  /** Distances are measured from here, so that many small moves count together. */
  private anchor: DistanceSample | null = null;

  get stats() {
    const { metres, accepted, rejected } = this;
    return { metres, accepted, rejected };
  }

  reset(): void {
    this.metres = 0;
    this.accepted = 0;
    this.rejected = 0;
    this.anchor = null;
  }

  /** Gives the metres so far. */
  add(sample: DistanceSample): number {
    const { accuracy, timestamp } = sample;
    if (!Number.isFinite(accuracy) || accuracy > WORST_ACCURACY) return this.reject();
    if (!this.anchor) return this.accept(sample, 0);
    const move = haversineMetres(this.anchor, sample);
    if (move < Math.max(LEAST_MOVE, accuracy)) return this.reject();
    const seconds = (timestamp - this.anchor.timestamp) / 1000;
    if (seconds > 0 && move / seconds > FASTEST) {
      this.anchor = sample;
      return this.reject();
    }
    return this.accept(sample, move);
  }

  private accept(sample: DistanceSample, move: number): number {
    this.anchor = sample;
    this.accepted += 1;
    this.metres += move;
    return this.metres;
  }

  private reject(): number {
    this.rejected += 1;
    return this.metres;
  }
}
