export interface Result {
  name: string;
  ratio: number;
  aim: number;
}

interface Comparison {
  name: string;
  aim: number;
  rounds: number;
  /** Before each measured round, outside its time. */
  prepare?: () => Promise<unknown>;
  measured: () => Promise<unknown>;
  baseline: () => Promise<unknown>;
}

export function median(times: number[]): number {
  times.sort((a, b) => a - b);
  return times[Math.floor(times.length / 2)]!;
}

/** Both sides in turn, so that whatever else the machine does meets them alike. */
export async function compare(comparison: Comparison): Promise<Result> {
  const { name, aim, rounds, prepare, measured, baseline } = comparison;
  const times: [number[], number[]] = [[], []];
  for (let round = 0; round <= rounds; round += 1) {
    await prepare?.();
    for (const [side, task] of [measured, baseline].entries()) {
      const start = performance.now();
      await task();
      // The first round warms up.
      if (round > 0) times[side]!.push(performance.now() - start);
    }
  }
  return { name, aim, ratio: median(times[0]) / median(times[1]) };
}

/** Browsers round their clocks: a task of a few microseconds is timed ten times in a row. */
export function meanTime(
  rounds: number,
  task: () => unknown,
  before: (round: number) => void,
): number {
  let total = 0;
  for (let round = 0; round < rounds; round += 1) {
    before(round);
    const start = performance.now();
    for (let time = 0; time < 10; time += 1) task();
    total += performance.now() - start;
  }
  return total / rounds;
}

/** The longest time between two timers, but for the 4 ms for which browsers hold them back. */
export async function watchTicks(isWorking: () => boolean): Promise<number> {
  let longest = 0;
  for (let last = performance.now(); isWorking(); ) {
    await new Promise((resolve) => setTimeout(resolve, 4));
    const now = performance.now();
    longest = Math.max(longest, now - last - 4);
    last = now;
  }
  return longest;
}
