import { accuracyOf } from '@/features/shooting/model/dryFireBoard';

/** Hits and shots of one kind, as they are counted. */
export class Tally {
  hits = 0;
  shots = 0;

  add(hits: number, shots: number): void {
    this.hits += hits;
    this.shots += shots;
  }

  /** Whole percent; null without shots. */
  get accuracy(): number | null {
    return this.shots === 0 ? null : accuracyOf(this);
  }
}
