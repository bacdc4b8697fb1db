/*
 * Compares typing into the diary form and saving it for an account with a whole squad's entries
 * and for a beginner with 30. Both accounts are on one server, each with a page of its own, and
 * they take turns in every round. writeEntry() opens the form, types a title and saves, and only
 * the typing and the saving are timed. Each round adds an entry on both sides.
 */
import type { Browser, Page } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { openScreen } from '../e2e/openScreen';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { pressKeys } from './pressKeys';
import { serveSquad } from './serveSquad';
import { benchId, makeSquad } from './squad';
import { median, type Result } from './timing';

const warmUps = 5;
const rounds = 25;
const keys = 'Easy run by the river';

/** Writing an entry of the diary beside a squad's 15,000, against a squad that has 30. */
export async function measureDiaryForm(browser: Browser): Promise<Result[]> {
  await buildClient();
  const { server, url, email, close } = await serveSquad(clientFolder);
  const beginner = await createUser(server, 'Beginner');
  const { athletes, diaryEntries } = makeSquad();
  // New ids keep the beginner's records apart from the squad's. All 30 entries go to athlete 0,
  // the one whose form is opened below.
  await (await signIn(server, beginner)).sync({
    athletes: athletes.map((athlete, number) => ({ ...athlete, id: benchId(7, number) })),
    diary_entries: diaryEntries.slice(0, 30).map((entry, number) => ({
      ...entry,
      id: benchId(8, number),
      athlete_id: benchId(7, 0),
    })),
  });
  const sides = [
    { page: await openClient(browser, url, email), athleteId: benchId(1, 0) },
    { page: await openClient(browser, url, beginner.email), athleteId: benchId(7, 0) },
  ];
  const times = { key: [[], []] as number[][], save: [[], []] as number[][] };
  // 30 rounds, of which the first five are not recorded, leave 25 samples per side.
  for (let round = 0; round < warmUps + rounds; round += 1) {
    for (const [side, { page, athleteId }] of sides.entries()) {
      await page.bringToFront();
      const { pressed, saved } = await writeEntry(page, athleteId);
      if (round < warmUps) continue;
      times.key[side]!.push(pressed);
      times.save[side]!.push(saved);
    }
  }
  for (const { page } of sides) await page.context().close();
  await close();
  // The squad comes first: 12 ms against 8 ms gives 1.5.
  const result = (name: string, [squad, few]: number[][]): Result => ({
    name: `${name} with a squad's 15,000 (${median(squad!).toFixed(1)} ms), against 30`,
    aim: 1.5,
    ratio: median(squad!) / median(few!),
  });
  return [
    result('A key press in the form of a diary entry', times.key),
    result('Saving the entry', times.save),
  ];
}

async function writeEntry(page: Page, athleteId: string) {
  await openScreen(page, 'DiaryEntryForm', { athleteId });
  // Opening the form ends here, so it is not part of the key presses.
  await page.getByTestId('diary-form-title').waitFor();
  const pressed = await page.evaluate(pressKeys, {
    field: '[data-testid=diary-form-title]',
    text: keys,
  });
  const saved = await page.evaluate(saveForm);
  return { pressed, saved };
}

/** Until the form has closed. Lives in the page, where functions with names of their own would not be known. */
async function saveForm(): Promise<number> {
  const start = performance.now();
  document.querySelector<HTMLElement>('[data-testid=diary-form-save]')!.click();
  // Looks once per frame, so the time is exact to about one frame. A form that never closes would
  // keep this waiting.
  while (document.querySelector('[data-testid=diary-form-title]')) {
    await new Promise(requestAnimationFrame);
  }
  return performance.now() - start;
}
