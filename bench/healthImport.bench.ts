/*
 * Imports twelve months of health records into an emptied database, month by month, and compares
 * the time of the last month with that of the first. A ratio near 1 means that an import doesn't
 * slow down as the database fills. Both times come from the same run of months, so each round
 * gives one value to either side.
 */
import { storage } from '@/data/storage/storage';
import type { MetricType } from '@/features/health/model/fitnessMetric';
import { addDays, toDateString } from '@/shared/days';
import { makeDailySleep, makeFitnessMetric } from '@/testing/factories';
import { median, type Result } from './timing';

const rounds = 5;
const months = 12;
const types: MetricType[] = ['resting_hr', 'hrv', 'spo2', 'respiratory_rate', 'steps', 'weight'];

/** Runs in the browser, over its real database. */
export async function run(): Promise<Result[]> {
  const [first, last]: [number[], number[]] = [[], []];
  for (let round = 0; round <= rounds; round += 1) {
    // Without this the months would meet their own records from the round before, and the first
    // would no longer start from nothing.
    await storage.clearAll({ includeDeviceLocal: true });
    for (let month = 0; month < months; month += 1) {
      // The records are made before the clock starts, so only writing them is timed.
      const read = readMonth(month);
      const start = performance.now();
      for (const records of read) {
        await storage.importHealthRecords(records, { isWanted: () => true });
      }
      // The first round warms up.
      if (round === 0) continue;
      if (month === 0) first.push(performance.now() - start);
      if (month === months - 1) last.push(performance.now() - start);
    }
  }
  const name = 'The last month of an imported year, against the first';
  return [{ name, aim: 1.5, ratio: median(last) / median(first) }];
}

/** In the steps in which an import writes them. */
function readMonth(month: number) {
  // Months are blocks of 30 days that go back in time: month 0 runs from 10 January 2026 back to
  // 12 December 2025, and month 1 starts on 11 December. No day falls into two of them.
  const days = Array.from({ length: 30 }, (_, day) =>
    toDateString(addDays(new Date(2026, 0, 10), -30 * month - day)),
  );
  const dailySleeps = days.map((date) =>
    makeDailySleep({ id: `night ${date}`, date, health_source_id: `night::${date}` }),
  );
  const metrics = types.map((metric_type) => ({
    fitnessMetrics: days.map((date) =>
      makeFitnessMetric({
        id: `${metric_type} ${date}`,
        metric_type,
        measured_at: `${date}T11:00:00.000Z`,
        health_source_id: `${metric_type}_${date}`,
      }),
    ),
  }));
  // Seven batches a month, the nights first and then one for each of the six metrics, with 30
  // records each.
  return [{ dailySleeps }, ...metrics];
}
