import { LINE_HEIGHT, widthOfTime } from '@/features/tools/model/digits';
import type { ClockLine } from './clockDisplay';

/** In shares of the window's width. */
const most = { time: 0.85 / 4.8, countdown: 0.85 / 4.8, next: 0.85 / 6 };
/** In points. */
const fixed = { label: 18, repeats: 28, timeOfDay: 24 };

/** The font size of each line, so that all of them fit into the room. */
export function clockSizes(
  lines: ClockLine[],
  room: { width: number; height: number },
  windowWidth: number,
): number[] {
  const sizes = lines.map(({ kind, text }) =>
    kind in most
      ? Math.min(windowWidth * most[kind as keyof typeof most], room.width / widthOfTime(text))
      : fixed[kind as keyof typeof fixed],
  );
  const heightOf = (hasFixed: boolean) =>
    lines.reduce(
      (sum, { kind }, index) => (kind in fixed === hasFixed ? sum + sizes[index]! : sum),
      0,
    ) * LINE_HEIGHT;
  const scale = Math.min(1, (room.height - heightOf(true)) / heightOf(false));
  return sizes.map((size, index) =>
    lines[index]!.kind in fixed ? size : Math.max(fixed.timeOfDay, Math.floor(size * scale)),
  );
}
