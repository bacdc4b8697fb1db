import type { Tick } from '@/ui/charts/plot';

/** The ends of a scale and its middle. On a short one, two of them may read alike: one is enough. */
export function valueTicks(bottom: number, top: number, write: (value: number) => string): Tick[] {
  const ticks = [top, bottom, (top + bottom) / 2].map((value) => ({ value, text: write(value) }));
  return ticks.filter(
    ({ text }, index) => ticks.findIndex((other) => other.text === text) === index,
  );
}
