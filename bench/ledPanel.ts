/*
 * Measures taps in the shot recorder while an LED panel mirrors them, and again in the same
 * recorder after the panel has been disconnected. Each panel gets a client of its own, which is
 * closed before the next one opens, so two panels never run side by side. The ratio of the two
 * measurements is the result for that panel's family.
 */
import type { Browser } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { connectPanel, placePanels } from '../e2e/panels';
import { buildClient, clientFolder } from '../scripts/client';
import { openClient } from './openClient';
import { measureTaps, phone } from './recorder';
import { startServer } from './serveSquad';
import type { Result } from './timing';

const taps = 15;

/**
 * `as const` keeps the families as exact strings instead of widening them to `string`.
 */
const panels = [
  { name: 'LED_BLE_7', family: 'ipixel', width: 32, height: 32 },
  { name: 'TBD', family: 'iledcolor', width: 96, height: 16 },
] as const;

/** Shots on a slow phone, while a panel shows them and once it is out of reach. */
export async function measureMirroredShots(browser: Browser): Promise<Result[]> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const user = await createUser(server, 'Coach');
  await (await signIn(server, user)).sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
  });
  const results: Result[] = [];
  for (const panel of panels) {
    const page = await openClient(browser, server.url, user.email, phone);
    await placePanels(page, panel);
    await connectPanel(page, panel.name);
    await page.getByTestId('tab-home').click();
    await page.getByLabel('Start shooting session').click();
    await page.getByTestId('recorder-mirror').click();
    // The mirrored shots come first, since the connection is cut for good afterwards.
    const mirrored = await measureTaps(browser, page, taps);
    await page.evaluate(() => window.panels[0]!.gatt.disconnect());
    // The mirror's button leaves the page once the client has noticed the loss. Tapping earlier
    // could still count work for the panel as time without one.
    await page.getByTestId('recorder-mirror').waitFor({ state: 'detached' });
    const alone = await measureTaps(browser, page, taps);
    await page.context().close();
    // The name shows milliseconds for the reader, while the ratio is made from `medianRatio` of
    // both measurements.
    results.push({
      name: `A shot that an ${panel.family} panel shows too (${mirrored.medianMs.toFixed(0)} ms), against one without`,
      aim: 1.2,
      ratio: mirrored.medianRatio / alone.medianRatio,
    });
  }
  await close();
  return results;
}
