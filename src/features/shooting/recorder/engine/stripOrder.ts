import type { RecorderTarget } from './recorderTarget';

export interface StripPlace {
  target: RecorderTarget;
  /** In the recorder's list. */
  index: number;
}

/** Newest first, also within a minute; what isn't saved yet is today's. */
export function stripOrder(targets: readonly RecorderTarget[], today: string): StripPlace[] {
  const when = ({ date, time }: RecorderTarget) => `${date ?? today} ${time}`;
  return targets
    .map((target, index) => ({ target, index }))
    .sort((one, other) => {
      const [first, second] = [when(one.target), when(other.target)];
      return first < second ? 1 : first > second ? -1 : other.index - one.index;
    });
}
