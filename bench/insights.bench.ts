import { generatePerformanceReportAsync } from '@/features/shooting/model/stats/performanceReport';
import { makeShootingSession } from '@/testing/factories';
import { benchId, makeShots } from './squad';
import { median, watchTicks } from './timing';

const rounds = 7;
const sessions = Array.from({ length: 600 }, (_, number) =>
  makeShootingSession({ id: benchId(3, number), stance: number % 2 ? 'prone' : 'standing' }),
);
const shots = sessions.flatMap(({ id }, number) => makeShots(id, 20, 20 * number));

/** For how many milliseconds the report on 600 sessions keeps the page from anything else, at most. */
export async function longestStep(): Promise<number> {
  const longest: number[] = [];
  for (let round = 0; round <= rounds; round += 1) {
    let isWorking = true;
    const ticks = watchTicks(() => isWorking);
    await generatePerformanceReportAsync(sessions, shots);
    isWorking = false;
    // The first round warms up.
    if (round > 0) longest.push(await ticks);
  }
  return median(longest);
}
