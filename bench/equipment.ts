/*
 * Measures how the equipment list scrolls, searches and filters in the built client, with 300
 * items that were synced to the server beforehand. The steps share one page and build on each
 * other: a search or filter stays as the step before left it, so their order is part of the
 * measurement. Scrolling and typing are measured by helpers from the roster's benchmark, while
 * presses on chips are timed here, inside the page. The result joins the late frames of scrolling
 * with the median milliseconds of each way of finding.
 */
import type { Browser, Page } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { compareScrolling, type LateFrames, measureSearch } from './roster';
import { startServer } from './serveSquad';
import { benchId } from './squad';
import { median } from './timing';

const count = 300;

interface EquipmentTimes extends LateFrames {
  /** By what they were looked for. */
  findingMs: Record<string, number>;
}

/** A club's cabinet in the real client: skis and rifles, two in three of them with somebody. */
export async function measureEquipment(browser: Browser): Promise<EquipmentTimes> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Coach');
  // The cabinet goes to the server through a device of its own before the client opens, so the
  // client receives it as it would any records from elsewhere.
  await (await signIn(server, user)).sync(cabinet());
  const app = await openClient(browser, server.url, user.email);
  await app.setViewportSize({ width: 390, height: 844 });
  await app.getByTestId('tab-athletes').click();
  await app.getByRole('tab', { name: 'Equipment' }).click();
  await app.getByPlaceholder('Search equipment').waitFor();

  const late = await compareScrolling(browser, app, count);
  // The empty text at the end clears the search, so the presses on the types work on the full list
  // again.
  const typed = ['n', 'no', 'norvik', 'item 2', 'item 29', 'rifle', 'x', ''];
  // Properties are evaluated in the order they are written, so the search has ended before the
  // first type is pressed. The cabinet holds no poles, so that press asks for a list without any
  // item.
  const findingMs: Record<string, number> = {
    search: await measureSearch(app, 'Search equipment', typed),
    type: await measurePresses(app, ['Skis', 'Rifle', 'Skis', 'Poles', 'Skis']),
  };
  // The presses below look for their chips in the page at once and don't wait for them, so the
  // filters have to be opened first.
  await app.getByRole('button', { name: 'Filters' }).click();
  findingMs.technique = await measurePresses(app, ['Classic', 'Skate', 'Classic', 'Skate']);
  findingMs.length = await measurePresses(app, ['170', '172', '170', '172']);
  findingMs.athlete = await measurePresses(app, [
    'In the cabinet',
    'Ida 0',
    'Ida 1',
    'All athletes',
  ]);
  findingMs.weight = await measureSearch(app, 'kg', ['6', '65', '65,5', '']);
  findingMs.order = await measurePresses(app, ['Brand', 'Newest', 'Type', 'Name']);
  await app.context().close();
  await close();
  return { ...late, findingMs };
}

/**
 * Of the 300 items every fourth is a rifle, which makes 75 rifles and 225 skis. The first number
 * given to `benchId` differs for athletes, items and links.
 */
function cabinet() {
  const athletes = Array.from({ length: 40 }, (_, number) => ({
    id: benchId(1, number),
    firstname: 'Ida',
    lastname: `${number}`,
  }));
  const equipment = Array.from({ length: count }, (_, number) => ({
    id: benchId(2, number),
    type: number % 4 === 0 ? 'rifle' : 'skis',
    name: `Item ${number}`,
    brand: ['Norvik', 'Tannberg'][number % 2],
    model: 'Speed',
    serial_number: `${10_000 + number}`,
    custom_fields: {
      technique: ['skate', 'classic'][number % 2],
      length_cm: `${170 + (number % 30)}`,
      weight_min_kg: `${50 + (number % 20)}`,
      weight_max_kg: `${65 + (number % 20)}`,
    },
  }));
  // Items whose number divides by three stay in the cabinet, which leaves 200 links. The second
  // `number` counts only the items that were kept: item 4 is the third of them, so it gets number
  // 2 and goes to athlete 2. The 40 athletes have five items each.
  const athlete_equipment = equipment
    .filter((_, number) => number % 3 > 0)
    .map(({ id }, number) => ({
      id: benchId(3, number),
      equipment_id: id,
      athlete_id: athletes[number % athletes.length]!.id,
    }));
  return { athletes, equipment, athlete_equipment };
}

async function measurePresses(page: Page, labels: readonly string[]): Promise<number> {
  const times: number[] = [];
  // One press after the other, since each starts from the choice that the one before has made.
  for (const label of labels) times.push(await page.evaluate(press, label));
  return median(times);
}

/** In the page: from the press until the list is drawn anew. */
async function press(label: string): Promise<number> {
  // Takes the first element with that label. If there is none, the click below throws, and the
  // measurement fails instead of counting a press that did nothing.
  const chip = document.querySelector<HTMLElement>(`[aria-label="${label}"]`)!;
  // Work that the press before has put off can end in this pause, outside the measured time.
  await new Promise((resolve) => setTimeout(resolve, 300));
  const start = performance.now();
  chip.click();
  // Lets the microtasks that the click has queued run first, so that rendering done in them is
  // part of the time. Painting isn't.
  await Promise.resolve();
  // Makes the browser lay the page out now.
  document.body.getBoundingClientRect();
  return performance.now() - start;
}
