import { LINE_HEIGHT, widthOfTime } from '@/features/tools/model/digits';

interface Room {
  width: number;
  /** Infinite where the digits may be as high as they are wide. */
  height: number;
}

/** Shares of the window's width that the digits take at most. */
const most = {
  normal: { total: 0.85 / 5, lap: 0.6 / 6 },
  large: { total: 0.9 / 4, lap: 0.7 / 6 },
};

/** "Lap 12:" before the lap's time, in points. */
const LAP_WORDS = 110;

/** Font sizes with which both times fit into the room, from an hour on as well. */
export function displaySizes(
  room: Room,
  windowWidth: number,
  isLarge: boolean,
  /** As they are written; undefined where one is not shown. */
  times: { total?: string; lap?: string },
): { total: number; lap: number } {
  const shares = most[isLarge ? 'large' : 'normal'];
  const sizeOf = (time: string | undefined, share: number, width: number) =>
    time ? Math.min(windowWidth * share, width / widthOfTime(time)) : 0;
  const total = sizeOf(times.total, shares.total, room.width);
  const widest = sizeOf(times.lap, shares.lap, room.width - LAP_WORDS);
  // The total stays the larger one where it has little room.
  const lap = total ? Math.min(widest, (total * shares.lap) / shares.total) : widest;
  const scale = Math.min(1, room.height / ((total + lap) * LINE_HEIGHT || 1));
  return { total: Math.floor(total * scale), lap: Math.floor(lap * scale) };
}
