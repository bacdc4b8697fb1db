import assert from 'node:assert/strict';
import type { Locator } from 'playwright-core';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { bout, dayBefore } from './bouts';
import type { Device } from './device';
import { journey, type Kestrova } from './journey';
import { openScreen } from './openScreen';
import { Range } from './range';

const today = () => new Date().toISOString().slice(0, 10);

const klara = { id: 'klara', firstname: 'Klára', lastname: 'Nováková' };
const petr = { id: 'petr', firstname: 'Petr', lastname: 'Malý' };
const race = {
  events: [{ id: 'race', name: 'City Race', event_date: today(), event_type: 'competition' }],
  event_athletes: [
    { id: 'first', event_id: 'race', athlete_id: 'klara', bib_number: '12' },
    { id: 'second', event_id: 'race', athlete_id: 'petr', bib_number: '7' },
  ],
};

const prone = [
  [50, 50],
  [54, 48],
  [47, 55],
  [58, 61],
  [41, 44],
] as const;

/** A coach with a squad on another device, whose own has just signed in. */
async function openRecorder(
  kestrova: Kestrova,
  size: { width: number; height: number },
  changes: Parameters<Awaited<ReturnType<typeof signIn>>['sync']>[0] = {},
) {
  const user = await kestrova.createUser('Jana');
  const laptop = await signIn(kestrova.server, user);
  await laptop.sync({ athletes: [klara, petr], ...changes });
  const device = await kestrova.openDevice({ viewport: size, hasTouch: true });
  await device.signIn(user);
  await device.page.getByLabel('Start shooting session').click();
  return { device, laptop, range: new Range(device.page) };
}

const phone = { width: 390, height: 844 };
const tablet = { width: 1180, height: 820 };

async function chooseAthlete(device: Device, name: string): Promise<void> {
  await device.press('Select athlete');
  await device.page.getByRole('radio', { name }).click();
}

async function chooseEvent(device: Device): Promise<void> {
  await device.press('Select event');
  await device.page.getByRole('radio', { name: 'City Race' }).click();
}

/** Opens the settings, changes what is named, and closes them. */
async function toggleSettings(device: Device, ...names: string[]): Promise<void> {
  await device.page.getByTestId('recorder-settings').click();
  for (const name of names) await device.page.getByRole('switch', { name }).click();
  await device.page.getByRole('dialog').getByRole('button', { name: 'Close' }).first().click();
}

async function leaveRecorder(device: Device): Promise<void> {
  await device.page.getByTestId('recorder-back').click();
  await device.page.getByTestId('recorder-back').waitFor({ state: 'detached' });
}

/** What the server has of the athletes, without what was deleted. */
async function recordedSessions(laptop: Awaited<ReturnType<typeof signIn>>) {
  laptop.forget();
  const { changes } = await laptop.sync();
  return (changes.shooting_sessions ?? []).filter(({ deleted }) => !deleted) as unknown as {
    athlete_id: string;
    event_id: string | null;
    type: string;
    stance: string;
    wind: number | null;
    correction_horizontal: number | null;
    dry_fire_results: { hits: boolean[] }[] | null;
    shots: { target_number: number; split_ms: number | null; position_x: number }[];
  }[];
}

journey('a training of five targets with splits, on a phone', async (kestrova) => {
  const { device, laptop, range } = await openRecorder(kestrova, phone);
  await chooseAthlete(device, 'Klára');
  for (let target = 1; target <= 5; target += 1) {
    if (target > 1) await device.page.getByTestId('recorder-add-target').click();
    await device.press('Start timer');
    await range.shoot(...prone);
    await device.press('Stop timer');
  }
  // Keys pass all targets at once, and choose one by arrows.
  const { page } = device;
  const targets = page.getByRole('toolbar').getByRole('button');
  const focused = page.locator(':focus');
  await targets.first().focus();
  await page.keyboard.press('ArrowRight');
  await targets.nth(1).and(focused).waitFor();
  await page.keyboard.press('Tab');
  assert.equal(await targets.and(focused).count(), 0);
  await leaveRecorder(device);
  await device.send();

  const shots = (await recordedSessions(laptop)).flatMap((session) => session.shots);
  assert.equal(shots.length, 25);
  assert(shots.every(({ split_ms }) => split_ms !== null && split_ms > 0));
});

journey(
  'a hurried coach with gloves loses no shot, even when the page is reloaded',
  async (kestrova) => {
    const { device, laptop, range } = await openRecorder(kestrova, phone);
    const { page } = device;
    const slowed = await page.context().newCDPSession(page);
    await slowed.send('Emulation.setCPUThrottlingRate', { rate: 4 });
    await chooseAthlete(device, 'Klára');
    for (const number of [1, 2, 3, 4, 5]) {
      await range.slip([50 + number, 50], 120, 18);
      await range.marker(number).waitFor();
      await page.waitForTimeout(500);
    }
    await page.reload();
    await device.press('Start shooting session');
    await chooseAthlete(device, 'Klára');
    await page.getByLabel('Training target, prone, 5 shots').click();
    await range.seeShotAt(1, [51, 50]);

    // Said before there is a next target.
    await device.press('Standing');
    await device.press('Next bout');
    await range.shoot([30, 30]);
    // The first shot of the next athlete comes as fast as a finger can.
    await page.getByRole('tab', { name: 'Petr Malý' }).tap();
    await range.tap([60, 60]);
    await range.marker(1).waitFor();
    await leaveRecorder(device);
    await device.send();
    const bouts = (await recordedSessions(laptop)).map((row) => [
      row.athlete_id,
      row.stance,
      row.shots.length,
    ]);
    assert.deepEqual(bouts.sort(), [
      ['klara', 'prone', 5],
      ['klara', 'standing', 1],
      ['petr', 'prone', 1],
    ]);
  },
);

journey('a hurried finger that taps twice does what it meant once', async (kestrova) => {
  const { device, range } = await openRecorder(kestrova, phone, race);
  const { page } = device;
  const tapOften = async (target: Locator, times = 2) => {
    const element = await target.elementHandle();
    await element!.waitForElementState('stable');
    const box = await target.boundingBox();
    assert(box);
    // For a moment, what has just opened is covered where it was asked for.
    await page.waitForFunction(
      ({ element, box: { x, y, width, height } }) =>
        element?.contains(document.elementFromPoint(x + width / 2, y + height / 2)),
      { element, box },
    );
    for (let tap = 0; tap < times; tap += 1) {
      await page.touchscreen.tap(box.x + box.width / 2, box.y + box.height / 2);
      await page.waitForTimeout(190);
    }
    // Nothing else is tapped until a double tap would be over.
    await page.waitForTimeout(400);
  };
  const shots = (count: number) => page.getByLabel(`. ${count} shots placed`).waitFor();
  // The first athlete takes the banner above the target away.
  await tapOften(page.getByRole('tab', { name: 'Petr Malý' }));
  await shots(0);
  await page.getByRole('button', { name: 'Petr' }).click();
  await tapOften(page.getByRole('radio', { name: 'Klára' }));
  await shots(0);

  await range.shoot(...prone);
  await page.getByRole('button', { name: 'Klára' }).click();
  await page.getByRole('radio', { name: 'Petr' }).click();
  await tapOften(page.getByRole('dialog').getByRole('button', { name: 'Cancel' }));
  await shots(5);

  await tapOften(page.getByLabel('Start timer'));
  await page.getByLabel('Pause timer').waitFor();
  await tapOften(page.getByLabel('Undo'), 3);
  await shots(2);
  await tapOften(page.getByTestId('recorder-add-target'));
  assert.equal(await page.getByLabel('target, prone, 0 shots').count(), 1);
});

journey('an athlete leaves the start list while a colleague records', async (kestrova) => {
  const [jana, eva] = [await kestrova.createUser('Jana'), await kestrova.createUser('Eva')];
  const laptop = await signIn(kestrova.server, jana);
  await laptop.sync({ athletes: [klara, petr], ...race });
  await shareItem(kestrova.server, 'event', 'race', eva, 'edit');
  const device = await kestrova.openDevice({ hasTouch: true });
  const { page } = device;
  const range = new Range(page);
  await device.signIn(eva);
  await page.getByRole('button', { name: /City Race/ }).click();
  await page.getByRole('button', { name: 'Klára Nováková, 12' }).click();
  await range.shoot([50, 50]);
  await laptop.sync({ event_athletes: [{ id: 'first', deleted: true }] });
  await page.getByTestId('recorder-sync').click();
  await device.see('This athlete is no longer on the start list. Choose another one to go on.');
  await page.getByRole('button', { name: 'Select athlete' }).click();
  await page.getByRole('radio', { name: 'Petr' }).click();
  await range.shoot([40, 40]);
  await leaveRecorder(device);
  await device.send();
  const owners = (await recordedSessions(laptop)).map(({ athlete_id }) => athlete_id);
  assert.deepEqual(owners.sort(), ['klara', 'petr']);
});

journey(
  'the board of five covers no low shot, and a touch on it is undone alone',
  async (kestrova) => {
    const { device, laptop, range } = await openRecorder(kestrova, phone);
    await chooseAthlete(device, 'Klára');
    await toggleSettings(device, '5 targets');
    await range.shoot([50, 50], [50, 92], [88, 80]);
    const { page } = device;
    await page.setViewportSize({ width: 740, height: 360 });
    await range.seeShotAt(3, [88, 80]);
    const [target, slot] = [
      await page.getByTestId('recorder-target').boundingBox(),
      await page.getByRole('button', { name: 'Target 1: miss' }).boundingBox(),
    ];
    assert(target && slot && target.y + target.height <= slot.y + 1, 'The board covers the target');
    await page.setViewportSize(phone);
    await page.getByRole('button', { name: 'Target 2: miss' }).click();
    await page.getByRole('button', { name: 'Target 2: hit' }).waitFor();
    await device.press('Undo');
    await page.getByRole('button', { name: 'Target 2: miss' }).waitFor();
    await leaveRecorder(device);
    await device.send();
    const [session] = await recordedSessions(laptop);
    assert.equal(session?.shots.length, 3);
    assert.equal(session.dry_fire_results, null);
  },
);

journey('a race on a tablet shows the target order of the athlete', async (kestrova) => {
  const target_order = { prone: [5, 4, 3, 2, 1], standing: null };
  const { device, laptop, range } = await openRecorder(kestrova, tablet, {
    athletes: [{ ...klara, target_order } as never, petr],
    ...race,
  });
  await chooseAthlete(device, 'Klára');
  await chooseEvent(device);
  await toggleSettings(device, '5 targets');
  await device.page.getByRole('button', { name: 'Target 1: miss' }).getByText('5').waitFor();
  for (const number of [5, 4, 2, 1]) {
    await device.page.getByRole('button', { name: `Target ${number}: miss` }).click();
  }
  await range.shoot([50, 50], [90, 20]);
  await leaveRecorder(device);
  await device.send();

  const [session, ...others] = await recordedSessions(laptop);
  assert.deepEqual(others, []);
  assert.equal(session?.event_id, 'race');
  assert.deepEqual(session.dry_fire_results?.[0]?.hits, [true, true, false, true, true]);
  assert.equal(session.shots.length, 2);
});

journey('beside a target of long ago, a tablet shows all later ones', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const laptop = await signIn(kestrova.server, user);
  const bouts = Array.from({ length: 8 }, (_, days) =>
    bout(`${days} days ago`, { athlete_id: 'klara', session_date: dayBefore(days) }),
  );
  await laptop.sync({ athletes: [klara], shooting_sessions: bouts });
  const device = await kestrova.openDevice({ viewport: tablet });
  const { page } = device;
  await device.signIn(user);
  await openScreen(page, 'ShootingSession', { athleteId: 'klara', sessionId: '7 days ago' });
  const targets = page.getByRole('button', { name: /^Race target/ });
  await targets.nth(7).waitFor();
  assert.match((await targets.nth(7).getAttribute('aria-label'))!, /selected$/);
});

journey('two athletes are recorded side by side', async (kestrova) => {
  const ids = Array.from({ length: 9 }, (_, index) => `starter ${index + 1}`);
  const { device, laptop } = await openRecorder(kestrova, tablet, {
    ...race,
    athletes: [klara, petr, ...ids.map((id) => ({ id, firstname: 'Anna', lastname: id }))],
    event_athletes: [
      ...race.event_athletes,
      ...ids.map((athlete_id, index) => ({
        id: `entry of ${athlete_id}`,
        event_id: 'race',
        athlete_id,
        bib_number: String(index + 1),
      })),
    ],
  });
  await chooseAthlete(device, 'Klára');
  await chooseEvent(device);
  const { page } = device;
  await page.getByTestId('recorder-settings').click();
  await page.getByRole('switch', { name: 'Enable Split Screen' }).click();
  const targets = page.getByTestId('recorder-target');
  const [tab, pane] = [
    await page.getByRole('tab', { name: 'Klára', selected: true }).boundingBox(),
    await targets.first().boundingBox(),
  ];
  assert(tab && pane && tab.x + tab.width < pane.x + pane.width, 'Nothing says whom it records');
  await page.getByRole('tab', { name: 'Petr Malý' }).last().click();
  const [left, right] = [new Range(page, targets.first()), new Range(page, targets.nth(1))];
  for (const [number, place] of prone.entries()) {
    await left.tap(place);
    if (number > 0) await right.tap(place);
    await page.waitForTimeout(500);
  }
  await page.getByLabel(/stance\. 5 shots/).waitFor();
  await page.getByLabel(/stance\. 4 shots/).waitFor();
  await leaveRecorder(device);
  await device.send();

  const counts = (await recordedSessions(laptop)).map((row) => [row.athlete_id, row.shots.length]);
  assert.deepEqual(Object.fromEntries(counts), { klara: 5, petr: 4 });
});

journey('a glove finds every button, whichever way the device is held', async (kestrova) => {
  const { device } = await openRecorder(kestrova, phone, race);
  await chooseAthlete(device, 'Klára');
  await chooseEvent(device);
  const windows = [
    { width: 360, height: 740 },
    { width: 740, height: 360 },
    { width: 820, height: 1180 },
    tablet,
  ];
  for (const size of windows) {
    await device.page.setViewportSize(size);
    await device.page.waitForFunction(({ width }) => innerWidth === width, size);
    const small = await device.page
      .getByRole('main')
      .filter({ has: device.page.getByTestId('recorder-target') })
      .locator('button, [role=tab]')
      .evaluateAll((buttons) =>
        buttons
          .map((button) => ({ button, box: button.getBoundingClientRect() }))
          .filter(({ box }) => box.width > 0 && Math.min(box.width, box.height) < 43.5)
          .map(({ button, box }) => `${button.ariaLabel}: ${box.width} × ${box.height}`),
      );
    assert.deepEqual(small, []);
  }
});

journey('shots are dragged and deleted, and the sight and the wind noted', async (kestrova) => {
  const { device, laptop, range } = await openRecorder(kestrova, phone);
  const { page } = device;
  await chooseAthlete(device, 'Klára');
  await range.shoot([50, 50], [30, 30], [70, 70]);
  await range.drag([30, 30], [40, 20]);
  await range.seeShotAt(2, [40, 20]);
  // A hand that rests there is no hold.
  await range.hold([50, 50], 2100);
  await range.hold([70, 70], 900);
  await range.marker(3).waitFor({ state: 'detached' });
  const target = page.getByRole('slider', { name: /^Shooting target/ });
  await target.focus();
  for (const key of ['ArrowRight', 'ArrowRight', 'ArrowUp', 'Enter']) {
    await page.keyboard.press(key);
  }
  await range.seeShotAt(3, [54, 48]);
  assert.equal(
    await target.getAttribute('aria-valuetext'),
    'Hit, 6 mm at 2 o’clock. 3 shots placed',
  );

  await device.press('Correction →');
  await device.press('Correction →');
  await device.press('Correction ←');
  await page.getByRole('slider', { name: /^Wind/ }).focus();
  for (let step = 0; step < 3; step += 1) await page.keyboard.press('ArrowRight');
  const wind = page.getByRole('slider', { name: 'from right, intensity 3' });
  const [sock, pole] = [
    await wind.locator('polygon').first().boundingBox(),
    await wind.locator('line').boundingBox(),
  ];
  assert(sock && pole && sock.x + sock.width / 2 < pole.x, 'It blows against the wind');
  await page.getByTestId('recorder-target').click({ button: 'right' });
  await leaveRecorder(device);
  await device.send();

  const [session] = await recordedSessions(laptop);
  assert.equal(session?.shots.length, 3);
  assert.equal(session.correction_horizontal, 1);
  assert.equal(session.wind, 3);
});

journey('a pull at the targets brings what another device has recorded', async (kestrova) => {
  const { device, laptop, range } = await openRecorder(kestrova, phone);
  await chooseAthlete(device, 'Klára');
  const session = { id: 'morning', athlete_id: 'klara', type: 'race', session_date: today() };
  const shot = { id: 'first', shooting_session_id: 'morning', target_number: 1, shot_number: 1 };
  await laptop.sync({
    shooting_sessions: [{ ...session, shots: [{ ...shot, position_x: 50, position_y: 50 }] }],
  });
  await range.pullTargets();
  await device.page.getByLabel('Race target, prone, 1 shot').waitFor();
});

journey('shots without an athlete are not lost without a question', async (kestrova) => {
  const { device, laptop, range } = await openRecorder(kestrova, phone);
  const { page } = device;
  await range.shoot([50, 50], [52, 53]);
  await page.getByTestId('recorder-back').click();
  const question = page.getByRole('dialog', { name: 'Unsaved shots' });
  await question.getByRole('button', { name: 'Cancel' }).click();
  await question.waitFor({ state: 'hidden' });
  await page.reload();
  await device.press('Start shooting session');
  await range.marker(2).waitFor();

  await chooseAthlete(device, 'Petr');
  await range.saveState.getByText('✓').waitFor();
  // Whatever the header calls saved survives the end of the app.
  await page.close({ runBeforeUnload: false });
  await device.openApp();
  await device.openTab('settings');
  await device.send();
  const [session] = await recordedSessions(laptop);
  assert.equal(session?.athlete_id, 'petr');
  assert.equal(session.shots.length, 2);
});

journey('two fingers zoom the target, and shots fall where they are tapped', async (kestrova) => {
  const { device, range } = await openRecorder(kestrova, phone);
  await range.pinch(
    [
      [20, 30],
      [40, 30],
    ],
    [
      [10, 30],
      [50, 30],
    ],
  );
  const whole = device.page.getByLabel('Reset zoom');
  await whole.waitFor();
  // The target still moves a little after the fingers have left.
  await device.page.waitForTimeout(1000);
  await range.shoot([30, 30]);
  await range.seeShotAt(1, [30, 30]);
  await whole.click();
  await whole.waitFor({ state: 'detached' });
  await device.page.waitForTimeout(500);
  // What lay between the fingers had stayed there.
  await range.seeShotAt(1, [30, 30]);
});
