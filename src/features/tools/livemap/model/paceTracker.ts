import { steadyTime } from '@/features/tools/model/steadyTime';

export const FULL_WINDOW_M = 1000;
export const SHORT_WINDOW_M = 200;
/** Whoever is slower stands more than they move. */
export const MAX_PACE_SECONDS_PER_KM = 1200;
/** An hour at one fix a second. */
const MOST_SAMPLES = 3600;

interface Sample {
  /** Since the start. */
  metres: number;
  timestampMs: number;
}

/** The last metres over which the pace is taken; null before there are enough. */
export function windowFor(metres: number): number | null {
  if (metres >= FULL_WINDOW_M) return FULL_WINDOW_M;
  return metres >= SHORT_WINDOW_M ? SHORT_WINDOW_M : null;
}

/** The pace of the last kilometre, or of the last 200 m until there is one. */
export class PaceTracker {
  /** In the order of time. */
  private samples: Sample[] = [];
  private steady = steadyTime();

  reset(): void {
    this.samples = [];
    this.steady = steadyTime();
  }

  /** Gives seconds for a kilometre, or null. Time goes on while the distance stands still. */
  add(metres: number, fixedAt: number): number | null {
    const timestampMs = this.steady(fixedAt);
    const last = this.samples.at(-1);
    const isNew = Number.isFinite(metres) && timestampMs > (last?.timestampMs ?? -Infinity);
    if (isNew && Number.isFinite(timestampMs)) {
      this.samples.push({ metres, timestampMs });
      this.trim(metres - FULL_WINDOW_M);
    }
    return this.paceNow();
  }

  /** One sample at or below the mark stays: the time there lies between it and the next. */
  private trim(mark: number): void {
    const above = this.samples.findIndex(({ metres }) => metres > mark);
    const unneeded = Math.max(above - 1, this.samples.length - MOST_SAMPLES);
    if (unneeded > 0) this.samples.splice(0, unneeded);
  }

  private paceNow(): number | null {
    const last = this.samples.at(-1);
    const window = last ? windowFor(last.metres) : null;
    if (!last || !window) return null;
    const start = this.timeAt(last.metres - window);
    if (start === null || start >= last.timestampMs) return null;
    const pace = last.timestampMs - start;
    const secondsPerKm = pace / window;
    return secondsPerKm > MAX_PACE_SECONDS_PER_KM ? null : secondsPerKm;
  }

  private timeAt(mark: number): number | null {
    const next = this.samples.findIndex(({ metres }) => metres > mark);
    const [before, after] = [this.samples[next - 1], this.samples[next]];
    if (!before || !after) return null;
    const share = (mark - before.metres) / (after.metres - before.metres);
    return before.timestampMs + share * (after.timestampMs - before.timestampMs);
  }
}
