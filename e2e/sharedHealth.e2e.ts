import assert from 'node:assert/strict';
import type { Page } from 'playwright-core';
import { ALL_METRIC_TYPES, type MetricType } from '@/features/health/model/fitnessMetric';
import { HEALTH_SHARING_KEYS, type HealthSharingKey } from '@/features/health/model/healthSharing';
import { lastNDayKeys } from '@/shared/days';
import type { ScreenRoutes } from '@/shared/routes';
import { connectAthlete, shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';
import { openScreen } from './openScreen';

/** The same on each day, so that means read alike; no other figure on the screens is one of them. */
const values: Record<MetricType, number> = {
  ...{ weight: 63.7, vo2max: 58.9, resting_hr: 43, hrv: 87 },
  ...{ spo2: 96.4, respiratory_rate: 14.6, body_fat: 17.4, steps: 11_234, active_energy: 987 },
};
const HOURS = 7.3;

const days = lastNDayKeys(20, new Date());
const today = days.at(-1)!;
const of = { athlete_id: 'eva', source: 'health_connect' };

const measured = {
  daily_sleeps: days.map((date) => ({
    ...{ ...of, id: `night ${date}`, date, sleep_hours: HOURS, sleep_quality: 4 },
  })),
  fitness_metrics: ALL_METRIC_TYPES.flatMap((metric_type) =>
    days.map((date) => ({
      ...{ ...of, id: `${metric_type} ${date}`, metric_type, value: values[metric_type] },
      measured_at: `${date}T06:00:00.000Z`,
    })),
  ),
  diary_entries: [
    {
      ...{ id: 'entry', athlete_id: 'eva', entry_date: today, title: 'Run', mood: 4 },
      ...{ entry_type: 'training', visibility: 'coach' },
    },
  ],
  diary_activities: [{ id: 'run', diary_entry_id: 'entry', duration_minutes: 60, intensity: 5 }],
};

/** What a page tells: its visible words, labels and fields. */
const wordsOn = (page: Page) =>
  page.evaluate(() =>
    [...document.querySelectorAll('#root *, [role=dialog] *')]
      .filter((element) => element.checkVisibility({ visibilityProperty: true }))
      .flatMap((element) => [
        ...[...element.childNodes].flatMap((node) =>
          node.nodeType === Node.TEXT_NODE ? (node.textContent ?? '') : [],
        ),
        element.getAttribute('aria-label') ?? '',
        element instanceof HTMLInputElement ? element.value : '',
      ]),
  );

const figure = (value: number | string) => {
  const written = typeof value === 'number' ? value.toLocaleString('en') : value;
  return new RegExp(`(?<![\\d.,])${written.replace('.', '\\.')}(?![\\d]|[.,]\\d)`);
};

const kinds: Record<string, RegExp> = {
  ...{ share_recovery: /^Training Readiness/, share_training_load: /^[\d.]+ hrs\/week$/ },
  share_sleep: figure(HOURS),
  ...Object.fromEntries(ALL_METRIC_TYPES.map((type) => [`share_${type}`, figure(values[type])])),
};

/** In the diary's statistics a line has a name, and its values show at a touch. */
const lines: Record<string, RegExp> = {
  ...{ share_sleep: /^Sleep$/, share_weight: /^Weight$/, share_vo2max: /^VO₂max$/ },
  ...{ share_resting_hr: /^Resting HR$/, share_hrv: /^HRV$/ },
};

/** Reads until nothing more appears. */
async function toldOn(page: Page, what = kinds): Promise<string[]> {
  await page.waitForFunction(() => !document.querySelector('main [aria-busy=true]'));
  for (let before = ''; ; ) {
    const words = await wordsOn(page);
    const told = Object.keys(what).filter((kind) => words.some((word) => what[kind]!.test(word)));
    if (before === words.join()) return told.sort();
    before = words.join();
    await page.waitForTimeout(150);
  }
}

type Flags = { [Key in HealthSharingKey]?: boolean };
const allShared = Object.fromEntries(HEALTH_SHARING_KEYS.map((key) => [key, true]));

journey('nobody reads more of an athlete’s health than she shares', async (kestrova) => {
  const { server } = kestrova;
  const [jana, petr, ida, eva] = [
    await kestrova.createUser('Jana'),
    await kestrova.createUser('Petr'),
    await kestrova.createUser('Ida'),
    await kestrova.createUser('Eva'),
  ];
  const athlete = { id: 'eva', firstname: 'Eva', lastname: 'Berg', gender: 'female' };
  await (await signIn(server, jana)).sync({ athletes: [athlete] });
  await connectAthlete(server, 'eva', eva);
  await shareItem(server, 'athlete', 'eva', petr, 'edit');
  await shareItem(server, 'athlete', 'eva', ida, 'view');
  const own = await signIn(server, eva);
  await own.sync(measured);

  const readers: { device: Device; canEdit: boolean }[] = [];
  for (const [user, canEdit] of [
    [jana, true],
    [petr, true],
    [ida, false],
  ] as const) {
    const device = await kestrova.openDevice();
    await device.signIn(user);
    // The load's chart asks, and so does whatever was shared a moment ago.
    device.expectOnConsole(/403/);
    readers.push({ device, canEdit });
  }

  async function check({ device, canEdit }: (typeof readers)[number], flags: Flags) {
    const { page } = device;
    const shared = HEALTH_SHARING_KEYS.filter((key) => flags[key]);
    const told: Record<string, string[]> = {};
    const expected: typeof told = {};
    /** Of what is shared, only these kinds have a place there. */
    const read = async (place: string, shown: readonly HealthSharingKey[], what = kinds) => {
      told[place] = await toldOn(page, what);
      expected[place] = shared.filter((key) => shown.includes(key)).sort();
    };
    const open = <Name extends keyof ScreenRoutes>(name: Name, params: ScreenRoutes[Name]) =>
      openScreen(page, name, params);
    const athleteId = 'eva';

    await device.refresh();
    // No form of the round before lies open below.
    await device.openTab('athletes');
    await device.openTab('athletes');
    await open('AthleteDetail', { athleteId });
    const hidden = page.getByLabel('Not shared').filter({ visible: true });
    const hiddenCount = shared.length === 0 ? 0 : HEALTH_SHARING_KEYS.length - shared.length;
    await device.see(shared.length === 0 ? 'No Health Data Shared' : 'Health data shared by Eva');
    while ((await hidden.count()) !== hiddenCount) await page.waitForTimeout(50);
    if (flags.share_recovery) await device.see('Training Readiness');
    await read('the athlete’s page', HEALTH_SHARING_KEYS);
    await open('Daily', { athleteId });
    const ofDay = HEALTH_SHARING_KEYS.filter((key) => key !== 'share_training_load');
    await read('the day', ofDay);
    await open('SleepHistory', { athleteId });
    await read('the nights', ['share_sleep']);
    // Whoever may not see this type gets to the first one that is shared.
    await open('FitnessMetrics', { athleteId, initialMetricType: 'steps' });
    const types = ['share_weight', 'share_vo2max', 'share_resting_hr', 'share_hrv'] as const;
    await read('the values', types.filter((key) => flags[key]).slice(0, 1));
    await open('AthleteDiary', { athleteId });
    await device.showView('Stats');
    await read('the statistics', ['share_sleep', ...types], lines);
    if (canEdit) {
      await open('DiaryEntryForm', { athleteId, entryId: 'entry' });
      await read('the diary’s form', ['share_sleep']);
      await open('AthleteForm', { athleteId });
      await read('the athlete’s form', ['share_weight']);
    }
    assert.deepEqual(told, expected);
  }

  const choices: Flags[] = [{}, ...HEALTH_SHARING_KEYS.map((key) => ({ [key]: true })), allShared];
  for (const flags of choices) {
    await own.sync({ athletes: [{ ...athlete, weight: 63.7, health_sharing_settings: flags }] });
    await Promise.all(readers.map((reader) => check(reader, flags)));
  }
});
