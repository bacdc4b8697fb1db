/** @jest-environment node */
import { makePlannedSession, makeTrainingPlan, makeTrainingWeek } from '@/testing/factories';
import { planPdf } from '../plans/planPdf';
import { readPdf } from '../testing/readPdf';
import { stopwatchPdf } from './stopwatchPdf';
import { writePdf } from './writePdf';

const laps = Array.from({ length: 900 }, (_, index) => ({
  ...{ lap_number: index + 1, lap_time_ms: 1000, total_time_ms: 1000 * (index + 1), note: null },
}));
const session = { laps, elapsed_ms: 1, best_lap_ms: 1, worst_lap_ms: 1, average_lap_ms: 1 };
const plannedSessions = Array.from({ length: 100 }, (_, index) =>
  makePlannedSession({ id: `${index}` }),
);
const plan = makeTrainingPlan({ weeks: [makeTrainingWeek({ plannedSessions })] });
const sight = { plan, completions: new Map(), availabilities: [], isWithheld: false };

test.each([
  { name: 'a stopwatch’s laps', draw: () => stopwatchPdf({ ...session, format: 'pdf' }, 'en') },
  { name: 'a full week of a plan', draw: () => planPdf(sight, 'en', '2026-01-10') },
])('others are served while a PDF shows $name', async ({ draw }) => {
  let turns = 0;
  let isDone = false;
  const count = () => {
    turns += 1;
    if (!isDone) setImmediate(count);
  };
  setImmediate(count);
  await draw();
  isDone = true;
  // Not only before the first page and behind the last one.
  expect(turns).toBeGreaterThan(15);
});

test.each([
  { what: 'a picture', pasted: 'iVBORw0KGg'.repeat(2000), ending: 'iVBORwKGgandmore' },
  { what: 'a web page', pasted: 'easy\u00a0run\u00a0'.repeat(2500), ending: 'easyrunandmore' },
])('$what that somebody pasted into a text is written like any other', async (sample) => {
  const before = process.cpuUsage();
  const pdf = await writePdf('Sprint', '', (page) => {
    page.text(`Photo: ${sample.pasted} and more`);
  });
  const { user } = process.cpuUsage(before);
  expect(user / 1e6).toBeLessThan(4);
  expect(readPdf(pdf).join('').replace(/\P{L}/gu, '')).toContain(sample.ending);
});
