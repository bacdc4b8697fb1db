import type { PMCPoint } from '@/server/endpoints/diaryStatisticsCalls';
import { rounded } from '@/shared/rounded';
import type { Tick } from '@/ui/charts/plot';

type LoadValues = Pick<PMCPoint, 'ctl' | 'atl' | 'tsb'>;

/** The scale shows what fresh and tired mean, however small the load. */
const LEAST = 15;

export function loadScale(
  points: readonly LoadValues[],
  hasForm = true,
): { bottom: number; top: number } {
  if (!hasForm) {
    const most = Math.max(...points.flatMap(({ ctl, atl }) => [ctl, atl]));
    return { bottom: 0, top: Math.max(most * 1.1, LEAST) };
  }
  const values = points.flatMap(({ ctl, atl, tsb }) => [ctl, atl, tsb]);
  const [least, most] = [Math.min(...values), Math.max(...values)];
  const room = Math.max(10, (most - least) * 0.1);
  return { bottom: Math.min(least - room, -LEAST), top: Math.max(most + room, LEAST) };
}

/** The ends come first, then 0, then the half values, which give way. */
export function loadTicks({ bottom, top }: { bottom: number; top: number }): Tick[] {
  const ends = [top, bottom].map(awayFromZero);
  const values = [...ends, 0, rounded(top / 2), rounded(bottom / 2)];
  return [...new Set(values)].map((value) => ({ value, text: String(value) }));
}

const awayFromZero = (value: number) => Number(value.toFixed(0));

/** "+13": halves go away from zero, and a form that is hardly one keeps its sign. */
export const signedForm = (tsb: number) => `${tsb > 0 ? '+' : ''}${tsb.toFixed(0)}`;
