import { spawnSync } from 'node:child_process';
import { rmSync } from 'node:fs';
import { type Browser, chromium } from 'playwright-core';
import type { Outcome } from '../backend/testing/randomEdits';
import { password } from '../backend/testing/signIn';
import { measureAgainstFloor } from '../bench/againstFloor';
import { measureCoachBoard } from '../bench/coachBoard';
import { measureDailyHealth } from '../bench/dailyHealth';
import { measureDiaryFeed } from '../bench/diaryFeed';
import { measureDiaryForm } from '../bench/diaryForm';
import { measureDiaryStats } from '../bench/diaryStats';
import { measureEquipment } from '../bench/equipment';
import { measureShotDuringImport } from '../bench/healthImport';
import { measureMirroredShots } from '../bench/ledPanel';
import { loadBothEngines } from '../bench/load';
import { measurePlanEditor } from '../bench/planEditor';
import { measurePlans } from '../bench/plans';
import {
  athleteOfYears,
  largeEvent,
  measureRecorder,
  type Scene,
  type TapTimes,
} from '../bench/recorder';
import { type LateFrames, measureRoster, measureStartList } from '../bench/roster';
import { makePage, servePage, serveSquad } from '../bench/serveSquad';
import { measureShootingStats } from '../bench/shootingStats';
import { measureStart } from '../bench/start';
import { measureStopwatch } from '../bench/stopwatch';
import { measureTeamPage } from '../bench/teamPage';
import type { Result } from '../bench/timing';
import { measureTrackingDrill } from '../bench/trackingDrill';
import { bundleForPage } from '../e2e/bundleForPage';
import { provideChromium } from './chromium';

/** The page's own functions are called by their text: they live in the browser. */
async function runInPage<Value>(browser: Browser, url: string, call: string): Promise<Value> {
  const page = await browser.newPage();
  page.on('pageerror', (error) => console.error(error));
  await page.goto(url);
  const value = (await page.evaluate(call)) as Value;
  await page.close();
  return value;
}

function print({ name, ratio, aim }: Result): void {
  console.log(`${ratio.toFixed(2)} (aim: at most ${aim})  ${name}`);
}

async function measureInPage(browser: Browser, file: string): Promise<void> {
  const script = await bundleForPage(
    `import { run } from './bench/${file}'; globalThis.run = run;`,
  );
  const { url, close } = await servePage(script);
  for (const result of await runInPage<Result[]>(browser, url, 'run()')) print(result);
  await close();
}

async function measureFirstPull(browser: Browser): Promise<void> {
  const script = await bundleForPage(
    "import './src/shared/zodSettings'; import { run } from './bench/firstPull.bench'; globalThis.run = run;",
  );
  const page = makePage(script);
  const { url, email, close } = await serveSquad(page);
  const call = `run(${JSON.stringify(email)}, ${JSON.stringify(password)})`;
  print(await runInPage<Result>(browser, url, call));
  await close();
  rmSync(page, { recursive: true });
}

async function moveTarget(browser: Browser): Promise<void> {
  const { missedFrames, missedFramesOfBarePage } = await measureTrackingDrill(browser);
  console.log(
    `The tracking drill misses ${missedFrames} of 180 frames (aim: at most ${missedFramesOfBarePage}, as a bare page)`,
  );
}

async function scrollLists(browser: Browser): Promise<void> {
  const tell = (list: string, { lateFrames, lateFramesOfPlainRows }: LateFrames) =>
    console.log(
      `${list} scrolled: ${lateFrames} late frames (aim: at most ${lateFramesOfPlainRows}, as so many plain rows)`,
    );
  const { searchMs, ...roster } = await measureRoster(browser);
  tell('300 athletes', roster);
  console.log(`Searching them takes ${searchMs.toFixed(1)} ms (aim: below 16.7)`);
  const { findingMs, ...equipment } = await measureEquipment(browser);
  tell('300 items of equipment', equipment);
  for (const [what, ms] of Object.entries(findingMs)) {
    console.log(`Finding them by ${what} takes ${ms.toFixed(1)} ms (aim: below 16.7)`);
  }
  tell('A start list of 150', await measureStartList(browser));
  const { results, ...feed } = await measureDiaryFeed(browser);
  tell('A diary of 3,000 entries', feed);
  for (const result of results) print(result);
}

function printTaps({ medianRatio, worstRatio, medianMs }: TapTimes): void {
  print({
    name: `A shot on the target of a slow phone (${medianMs.toFixed(0)} ms), against a bare page`,
    aim: 2.5,
    ratio: medianRatio,
  });
  print({ name: 'The slowest shot, against the same', aim: 4, ratio: worstRatio });
}

async function openShootingStats(browser: Browser): Promise<void> {
  const { results, longestStepMs, recorder } = await measureShootingStats(browser);
  for (const result of results) print(result);
  console.log(
    `Their insights block the page for ${longestStepMs.toFixed(1)} ms at a time (aim: below 16)`,
  );
  console.log('The recorder above a comparison of 600 sessions:');
  printTaps(recorder);
}

async function tapShots(browser: Browser, scene: Scene): Promise<void> {
  const { saveBlockMs, openingRatio, ...taps } = await measureRecorder(browser, scene);
  console.log(`The recorder ${scene.name}:`);
  printTaps(taps);
  console.log(`Saving a shot blocks the page for ${saveBlockMs.toFixed(1)} ms (aim: below 16)`);
  print({
    name: 'Opening it, against where there are none',
    aim: 2,
    ratio: openingRatio,
  });
}

async function measureLoad(): Promise<void> {
  for (const { engine, requestsPerSecond, slowestMs, lostChanges } of await loadBothEngines()) {
    console.log(
      `50 devices push 100 changes each and pull, ${engine}: ${requestsPerSecond.toFixed(0)} requests a second, the slowest took ${slowestMs.toFixed(0)} ms, ${lostChanges} changes lost`,
    );
  }
}

/** The devices need modules of their own, which Jest gives them. */
function measureRandomEdits(): void {
  const env = { ...process.env, RANDOM_EDITS: '1000', RANDOM_SEEDS: '11 12 13 14 15' };
  const { stdout, stderr } = spawnSync('jest', ['backend/sync/randomEdits', '--silent'], {
    env,
    encoding: 'utf8',
    shell: process.platform === 'win32',
  });
  const outcomes = [...(stdout + stderr).matchAll(/^OUTCOME (.*)$/gm)].map(
    ([, text]) => JSON.parse(text!) as Outcome,
  );
  const sum = (count: (outcome: Outcome) => number) =>
    outcomes.reduce((total, outcome) => total + count(outcome), 0);
  const edits = sum((outcome) => outcome.edits);
  if (edits === 0) throw new Error(`The random edits did not run:\n${stderr}`);
  const perThousand = (count: number) => ((count / edits) * 1000).toFixed(1);
  console.log(
    `${edits} random edits by two users on four devices, of 1,000: ${perThousand(sum(({ lostEdits }) => lostEdits.length))} lost (aim: 0), ${perThousand(sum(({ doubledRecords }) => doubledRecords.length))} doubled records (aim: 0), ${perThousand(sum(({ returnedParts }) => returnedParts.length))} removed parts that came back (aim: 0), ${perThousand(sum(({ differences }) => differences.length))} differences in the end (aim: 0), ${perThousand(sum(({ falseConflicts }) => falseConflicts))} conflicts that were none (aim: below 10)`,
  );
}

type Step = (browser: Browser) => unknown;

const telling =
  (measure: (browser: Browser) => Promise<Result | Result[]>): Step =>
  async (browser) => {
    for (const result of [await measure(browser)].flat()) print(result);
  };

const steps: Record<string, Step> = {
  storage: (browser) => measureInPage(browser, 'storage.bench'),
  plans: (browser) => measureInPage(browser, 'plans.bench'),
  healthImport: (browser) => measureInPage(browser, 'healthImport.bench'),
  films: (browser) => measureInPage(browser, 'films.bench'),
  firstPull: measureFirstPull,
  againstFloor: telling(measureAgainstFloor),
  start: telling(measureStart),
  diaryForm: telling(measureDiaryForm),
  planEditor: telling(measurePlanEditor),
  diaryStats: telling(measureDiaryStats),
  dailyHealth: telling(measureDailyHealth),
  shootingStats: openShootingStats,
  longPlans: telling(measurePlans),
  teamPage: telling(measureTeamPage),
  stopwatch: telling(measureStopwatch),
  trackingDrill: moveTarget,
  lists: scrollLists,
  recorder: (browser) => tapShots(browser, athleteOfYears),
  recorderOfLargeEvent: (browser) => tapShots(browser, largeEvent()),
  shotDuringImport: telling(measureShotDuringImport),
  ledPanel: telling(measureMirroredShots),
  coachBoard: telling(measureCoachBoard),
  load: measureLoad,
  randomEdits: measureRandomEdits,
};

/** Those named on the command line, or all. */
function chosenSteps(): Step[] {
  const names = process.argv.slice(2);
  const unknown = names.filter((name) => !(name in steps));
  if (unknown.length > 0) {
    console.error(
      `No such step: ${unknown.join(', ')}. There are ${Object.keys(steps).join(', ')}.`,
    );
    process.exit(1);
  }
  return names.length > 0 ? names.map((name) => steps[name]!) : Object.values(steps);
}

async function main() {
  const chosen = chosenSteps();
  const browser = await chromium.launch({ executablePath: provideChromium() });
  for (const step of chosen) {
    try {
      await step(browser);
    } catch (error) {
      // The others still have their figures.
      console.error(error);
      process.exitCode = 1;
      for (const context of browser.contexts()) await context.close();
    }
  }
  await browser.close();
  // A step that failed may have left its server running.
  process.exit();
}

void main();
