export interface Result {
  name: string;
  ratio: number;
  aim: number;
}

interface Comparison {
  name: string;
  aim: number;
  rounds: number;
  measured: () => Promise<unknown>;
  baseline: () => Promise<unknown>;
}

function median(times: number[]): number {
  times.sort((a, b) => a - b);
  return times[Math.floor(times.length / 2)]!;
}

/** Both sides in turn, so that whatever else the machine does meets them alike. */
export async function compare(comparison: Comparison): Promise<Result> {
  const { name, aim, rounds, measured, baseline } = comparison;
  const times: [number[], number[]] = [[], []];
  for (let round = 0; round <= rounds; round += 1) {
    for (const [side, task] of [measured, baseline].entries()) {
      const start = performance.now();
      await task();
      // The first round warms up.
      if (round > 0) times[side]!.push(performance.now() - start);
    }
  }
  return { name, aim, ratio: median(times[0]) / median(times[1]) };
}

/** Browsers round their clocks, so one time covers a block of rounds. */
export function medianTime(
  rounds: number,
  task: () => unknown,
  before: (round: number) => void,
): number {
  const times: number[] = [];
  for (let round = 0; round < rounds; round += 1) {
    before(round);
    const start = performance.now();
    task();
    times.push(performance.now() - start);
  }
  return times.reduce((sum, time) => sum + time, 0) / times.length;
}
