/*
 * Measures taps in the shot recorder twice on the same page, first with nothing else going on and
 * then while a long import of health records runs. The server is given an account that is twelve
 * years old, the client is led through connecting a file of records and starting the import, and
 * the recorder is opened again at once. Afterwards the import screen is checked, because the
 * second measurement means something only if the import was still running at its end.
 */
import type { Browser } from 'playwright-core';
import { addDays } from '@/shared/days';
import { createUser, signIn } from '../backend/testing/signIn';
import { healthFile } from '../e2e/healthRecords';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { measureTaps, phone } from './recorder';
import { startServer } from './serveSquad';
import type { Result } from './timing';

/** The import must outlast them. */
const taps = 5;
const years = 12;

/** An athlete records shots on a slow phone, alone and while years come from the health store. */
export async function measureShotDuringImport(browser: Browser): Promise<Result> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Athlete');
  // An import goes back to the account's first day.
  const created_at = addDays(new Date(), -years * 365).toISOString();
  // Has no condition and so changes every user in the table. It comes before the client signs in,
  // so that the client meets the account with its early date.
  await server.database.updateTable('users').set({ created_at }).execute();
  const device = await signIn(server, user);
  await device.sync({ athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }] });
  await device.call('PUT /athletes/ida/set-my-athlete', {});
  const page = await openClient(browser, server.url, user.email, phone);
  // Screens can hold several buttons of the same name. Hidden ones are left out and the last of
  // the visible ones is pressed, as Playwright refuses to click when more than one element
  // matches.
  const press = (name: string) =>
    page.getByRole('button', { name, exact: true }).filter({ visible: true }).last().click();

  // Used for both measurements, so that each begins on a recorder that was opened in the same way.
  const openRecorder = async () => {
    await page.getByTestId('tab-athletes').click();
    await page.getByRole('button', { name: /^Ida/ }).filter({ visible: true }).click();
    await press('Start Shooting');
    await page.getByTestId('recorder-target').waitFor();
  };
  await openRecorder();
  const alone = await measureTaps(browser, page, taps);
  await page.getByTestId('recorder-back').click();
  // The recorder has to be gone before the next steps, or they could press while it still covers
  // the page.
  await page.getByTestId('recorder-back').waitFor({ state: 'detached' });

  await page.getByTestId('tab-settings').click();
  await page.getByRole('button', { name: /^Health Connect/ }).click();
  await press('Connect Health');
  // The wait for the file chooser starts before the press; started after it, the event could
  // already have passed.
  const [chooser] = await Promise.all([
    page.waitForEvent('filechooser'),
    press('Open a file of records'),
  ]);
  // 12 × 365 = 4,380, the same number by which the account was dated back in days.
  await chooser.setFiles(healthFile(years * 365, 12));
  await press('Allow');
  await page.getByRole('button', { name: /^Import Historical Data/ }).click();
  await page.getByRole('tab', { name: 'All available' }).click();
  await press('Start Import');
  await press('Close');
  await press('Done');
  await page.getByTestId('tab-athletes').click();
  await openRecorder();
  const during = await measureTaps(browser, page, taps);
  await page.getByTestId('recorder-back').click();
  await page.getByTestId('tab-settings').click();
  await page.getByRole('button', { name: /^Health Connect/ }).click();
  await page.getByRole('button', { name: /^Import Historical Data/ }).click();
  // `isVisible` answers at once and doesn't wait. An import that is already complete would make
  // the second measurement partly one without an import, so there is no result then.
  if (await page.getByText('Import Complete').isVisible()) {
    throw new Error('The import ended before the last shot');
  }
  await page.context().close();
  await close();
  return {
    name: `A shot during an import (${during.medianMs.toFixed(0)} ms), against one without`,
    aim: 1.5,
    ratio: during.medianMs / alone.medianMs,
  };
}
