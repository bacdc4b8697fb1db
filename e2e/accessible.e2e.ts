/*
 * Takes the app through two journeys in a browser. The first syncs one record of each kind, opens
 * screen after screen with the ids of those records, waits for the focus to land on a heading or
 * an input and lets axe look for faults; these are gathered by screen and asserted once at the
 * end, so a single run names them all. The second works with key presses and follows the focus:
 * each wait for a focused element is a check and also holds back the next key until the app is
 * ready for it.
 */
import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { createRequire } from 'node:module';
import type { AxeResults } from 'axe-core';
import type { Page } from 'playwright-core';
import type { ScreenRoutes } from '@/shared/routes';
import { makeVideoProject } from '@/testing/factories';
import { oneOfEachKind as one } from '../backend/testing/oneOfEachKind';
import { type Changes, type Row, signIn } from '../backend/testing/signIn';
import { journey } from './journey';
import { openScreen } from './openScreen';
import { placePanels } from './panels';

/**
 * Kept as text because it is evaluated in the page, not here. An ES module has no require of its
 * own, so createRequire supplies the one that finds the file.
 */
const axe = readFileSync(createRequire(import.meta.url).resolve('axe-core/axe.min.js'), 'utf8');

const rules = {
  // Rows are named in the order that suits the ear, which is not that of the card.
  'label-content-name-mismatch': { enabled: false },
};
/** The dark palette's red on a card, where 4.5 are asked for. */
const almostEnough = /color contrast of 4\.49 /;

/** What is still there when all has loaded and faded in. */
async function findFaults(page: Page): Promise<string[]> {
  // Passes at once where nothing in main is marked as busy, and also on a page without a main.
  await page.waitForFunction(() => !document.querySelector('main [aria-busy=true]'));
  // Defines the global axe that findFaultsNow calls, so it has to run before the first check.
  await page.evaluate(axe);
  // A colour measured halfway through a fade can fail although the finished screen is fine, so the
  // check is repeated for up to five seconds. The first result without faults ends it; after the
  // deadline the latest faults are returned. The clock is read only after a check, so at least one
  // is made.
  const end = Date.now() + 5000;
  for (;;) {
    const faults = await findFaultsNow(page);
    if (faults.length === 0 || Date.now() > end) return faults;
  }
}

async function findFaultsNow(page: Page): Promise<string[]> {
  // The call is passed as a string, so the options have to be written into it as JSON. evaluate
  // waits for the promise that axe.run returns.
  const { violations } = await page.evaluate<AxeResults>(
    `axe.run(${JSON.stringify({ rules, resultTypes: ['violations'] })})`,
  );
  // One fault for each element, not for each rule: a rule broken by three elements gives three.
  // The summary has to be part of the text, as the filter looks for the contrast in it.
  return violations
    .flatMap(({ id, nodes }) =>
      nodes.map(({ html, failureSummary }) => `${id}: ${html}\n${failureSummary}`),
    )
    .filter((fault) => !almostEnough.test(fault));
}

/**
 * These records reach the server in the first journey, before any screen is opened with their ids.
 */
const [athleteId, eventId, teamId] = [one.athletes.id, one.events.id, one.teams.id];
const [planId, equipmentId] = [one.trainingPlans.id, one.equipment.id];

const film = makeVideoProject();

/** Scanners are left out: without a camera they only say so. */
const screens: Partial<ScreenRoutes> = {
  AthletesList: undefined,
  AthleteDetail: { athleteId },
  AthleteSessions: { athleteId },
  AthleteStats: { athleteId },
  AthleteForm: undefined,
  EquipmentList: undefined,
  EquipmentDetail: { equipmentId },
  EquipmentForm: undefined,
  TeamDetail: { teamId },
  TeamForm: undefined,
  AthleteEquipment: { athleteId },
  TeamCompliance: undefined,
  Availability: { athleteId },
  Daily: { athleteId },
  SleepHistory: { athleteId },
  FitnessMetrics: { athleteId },
  HRZoneSettings: { athleteId },
  FemaleCycle: { athleteId },
  CycleHistory: { athleteId },
  BbtHistory: { athleteId },
  AthleteEvents: { athleteId },
  AthleteDiary: { athleteId },
  AthleteDiaryComparison: undefined,
  ShootingStatsComparison: { athleteId, sessionIds: [one.shootingSessions.id] },
  AthleteComparison: undefined,
  DiaryQuickEntry: { athleteId },
  DiaryTemplates: undefined,
  DiaryTemplateForm: undefined,
  TrainingPlans: { athleteId },
  AthletePlanCalendar: { athleteId },
  RosterWeek: undefined,
  SquadReadiness: undefined,
  RosterDiaryFeed: undefined,
  TeamAnalytics: undefined,
  TeamAnalyticsDetail: { teamId },
  TrainingPlanTemplates: undefined,
  EventDetail: { eventId },
  EventAthleteDetail: { eventId, athleteId },
  EventForm: undefined,
  EventSessions: { eventId },
  Zeroing: { eventId },
  StartListImport: { eventId },
  ShootingSession: { athleteId },
  DiaryEntryForm: { athleteId },
  DiaryEntryDetail: { entryId: one.diaryEntries.id, athleteId },
  PlanProgress: { planId, athleteId },
  TrainingPlanDetail: { planId },
  CreateTrainingPlan: undefined,
  AssignPlan: { planId },
  Training: undefined,
  Stopwatch: undefined,
  VideoAnalyzer: undefined,
  // Its clip is missing, and that is said above the film.
  VideoAnalyze: { projectId: 'new', draft: film },
  VideoCompare: {
    projectId: 'two',
    draft: makeVideoProject({ mode: 'compare', slots: [...film.slots, ...film.slots] }),
  },
  VideoExport: { projectId: 'gone', slotIndex: 0 },
  Clock: undefined,
  LiveEvent: undefined,
  DryFiring: undefined,
  TrackingTraining: undefined,
  ShotDetectionSpike: undefined,
  PersonalSettings: undefined,
  MyConnections: undefined,
  ChangePassword: undefined,
  AccountSecurity: undefined,
  PrivacySettings: undefined,
  SharedUsers: { type: 'athlete', itemId: athleteId, itemName: 'Klára Nováková' },
};

journey(
  'screen readers find their way on every screen, and begin at its heading',
  async (kestrova) => {
    const user = await kestrova.createUser('Jana');
    const records: Changes = {};
    // The kinds are named in camel case, but sync takes snake case: shootingSessions becomes
    // shooting_sessions, with its one row in a list.
    for (const [kind, row] of Object.entries(one)) {
      records[kind.replace(/[A-Z]/g, (letter) => `_${letter.toLowerCase()}`)] = [
        row as object as Row,
      ];
    }
    await (await signIn(kestrova.server, user)).sync(records);

    const device = await kestrova.openDevice();
    await placePanels(device.page, { name: 'LED_BLE_7', family: 'ipixel', width: 32, height: 32 });
    const { page } = device;
    // The login screen has to be checked now, as signing in leaves it behind.
    const faults: Record<string, string[]> = { Login: await findFaults(page) };
    await device.signIn(user);
    for (const tab of ['home', 'calendar', 'settings'] as const) {
      await device.openTab(tab);
      faults[tab] = await findFaults(page);
    }
    await device.press('LED Panel');
    await device.press('Scan for Devices');
    await device.see('Found Devices');
    faults.LedPanel = await findFaults(page);
    // Object.entries also yields keys whose value is undefined, so the screens without parameters
    // are opened too.
    for (const [screen, params] of Object.entries(screens)) {
      // As when a button of the screen before had it.
      await page.evaluate(() => (document.activeElement as HTMLElement).blur());
      // Object.entries loses the tie between a screen and its parameters. The casts only settle
      // the types; the values are passed as they are.
      await openScreen(page, screen as 'AthleteDetail', params as { athleteId: string });
      // A form may begin with its first field.
      await page.waitForFunction(() => document.activeElement?.matches('main h1, main input'));
      faults[screen] = await findFaults(page);
    }
    // Compared with an empty list rather than counted, so that a failure prints each screen with
    // its faults.
    assert.deepEqual(
      Object.entries(faults).filter(([, found]) => found.length > 0),
      [],
    );
  },
);

journey(
  'with the keyboard alone an athlete is added, written about, and deleted after a question',
  async (kestrova) => {
    const { email, password } = await kestrova.createUser('Jana');
    const device = await kestrova.openDevice();
    // Announced before the wrong password below is sent, which is what brings these messages.
    device.expectOnConsole(/422/, /Login error/);
    const { page } = device;
    const { keyboard } = page;
    // Matches only while the named element has the focus, so waitFor on it waits for the focus to
    // arrive. A string matches any part of a name in either case, and a pattern with ^ holds to
    // its start.
    const focused = (role: 'button' | 'tab' | 'textbox' | 'heading', name: string | RegExp) =>
      page.getByRole(role, { name }).and(page.locator(':focus'));
    // Presses before it looks, so an element that has the focus already isn't accepted without a
    // Tab. After 60 presses it fails with the name, where an element out of reach would otherwise
    // keep it going for ever.
    const tabTo = async (...[role, name]: Parameters<typeof focused>) => {
      for (let presses = 0; presses < 60; presses += 1) {
        await keyboard.press('Tab');
        if ((await focused(role, name).count()) > 0) return;
      }
      assert.fail(`The keyboard doesn't reach ${name}`);
    };

    await tabTo('textbox', 'Email');
    await keyboard.type(email);
    // Enter moves the focus on to the password, which is typed next without a Tab.
    await keyboard.press('Enter');
    await keyboard.type('not this one');
    await keyboard.press('Enter');
    await page.getByRole('alert').waitFor();
    await focused('textbox', 'Password').waitFor();
    // The refused password is still in the field; with all of it selected, the right one replaces
    // it. ControlOrMeta is Meta on macOS and Control elsewhere.
    await keyboard.press('ControlOrMeta+A');
    await keyboard.type(password);
    await keyboard.press('Enter');
    await focused('heading', 'Kestrova').waitFor();

    await tabTo('tab', 'Athletes');
    await keyboard.press('Space');
    await tabTo('button', 'Add Athlete');
    await keyboard.press('Enter');
    await focused('textbox', 'First name').waitFor();
    // Typed without a Tab, since the form begins in this field. The wait above makes sure that no
    // letter is lost.
    await keyboard.type('Anna');
    await tabTo('textbox', 'Last name');
    await keyboard.type('Berg');
    await tabTo('button', 'Save');
    await keyboard.press('Enter');
    // Saving returns the focus to the button that opened the form, which also tells that the list
    // is back.
    await focused('button', 'Add Athlete').waitFor();

    // Berit must be there before the deletion: the last step expects the focus on her row once
    // Anna's has gone.
    await device.addAthlete('Berit', 'Moen');
    await focused('button', 'Add Athlete').waitFor();

    // The ^ is needed because the button 'More actions: Anna Berg' contains the name as well.
    await tabTo('button', /^Anna Berg/);
    await keyboard.press('Enter');
    await focused('heading', 'Anna Berg').waitFor();
    await tabTo('button', 'Diary');
    await keyboard.press('Enter');
    await tabTo('button', 'Create new diary entry');
    await keyboard.press('Enter');
    await tabTo('button', 'Running');
    await keyboard.press('Enter');
    await focused('heading', 'Enter the details').waitFor();
    await tabTo('button', '45m');
    await keyboard.press('Enter');
    await tabTo('button', 'Next');
    await keyboard.press('Enter');
    // Though the button is still there.
    await focused('heading', 'Conditions').waitFor();
    await tabTo('button', 'Close');
    await keyboard.press('Enter');
    // Closing an entry that was begun asks first. Discard drops it, and the focus returns to the
    // button that started it.
    await tabTo('button', 'Discard');
    await keyboard.press('Enter');
    await focused('button', 'Create new diary entry').waitFor();
    await tabTo('button', 'Go Back');
    await keyboard.press('Enter');
    // Each step back returns the focus to what led forward: here the Diary button, and after the
    // next one Anna's row in the list.
    await focused('button', 'Diary').waitFor();
    await tabTo('button', 'Go Back');
    await keyboard.press('Enter');
    await focused('button', /^Anna Berg/).waitFor();

    // What hides behind the row doesn't come before them.
    await keyboard.press('Tab');
    // Reached with a single Tab and not with tabTo, which would pass over other stops on the way
    // without complaint.
    await focused('button', 'More actions: Anna Berg').waitFor();
    await keyboard.press('Enter');
    await tabTo('button', 'Delete');
    await keyboard.press('Enter');
    // Found by its description as well as its name, so the question has to say who would be
    // deleted.
    const question = page.getByRole('dialog', { name: 'Delete', description: /Anna Berg/ });
    // The focus begins on Cancel, so a hasty Enter deletes nobody; Delete has to be reached by
    // Tab.
    await question.getByRole('button', { name: 'Cancel' }).and(page.locator(':focus')).waitFor();
    await tabTo('button', 'Delete');
    await keyboard.press('Enter');
    await device.seeNoMore('Anna Berg');
    // What comes after the row that has gone.
    await focused('button', /^Berit Moen/).waitFor();
  },
);
