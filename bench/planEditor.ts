/*
 * Measures the time of a key press in two fields of the plan editor, with a plan of 500 sessions
 * and with one of 5. Each plan belongs to a user of its own and is opened in a client of its own,
 * and both pages stay open so that the rounds alternate between them. The index `side` follows
 * `sizes`: 0 is the long plan, 1 the short one. Each field gives one result, the ratio of the two
 * medians.
 */
import type { Browser } from 'playwright-core';
import { createUser, signIn } from '../backend/testing/signIn';
import { openScreen } from '../e2e/openScreen';
import { buildClient, clientFolder } from '../scripts/client';
import { makeLongPlan } from './longPlans';
import { openClient } from './openClient';
import { pressKeys } from './pressKeys';
import { startServer } from './serveSquad';
import { median, type Result } from './timing';

const warmUps = 3;
const rounds = 15;
const sizes = [
  { weeks: 52, sessions: 500 },
  { weeks: 1, sessions: 5 },
];
const fields = {
  "a plan's name": '[data-testid=plan-name]',
  "a session's title": '[aria-label="Session title (optional)"]',
};

/** Writing in the editor with a plan of a year, against one that has just been begun. */
export async function measurePlanEditor(browser: Browser): Promise<Result[]> {
  await buildClient();
  const { server, close } = await startServer(clientFolder);
  const pages = [];
  for (const [number, { weeks, sessions }] of sizes.entries()) {
    const { email } = await createUser(server, 'Coach');
    const device = await signIn(server, { email });
    await device.call('POST /user/setup/complete', {});
    const plan = makeLongPlan(number, weeks, sessions);
    // In the records sent to the server the sessions of a week stand under `planned_sessions`, so
    // that key replaces the one from the model.
    const sent = plan.weeks!.map(({ plannedSessions, ...week }) => ({
      ...week,
      planned_sessions: plannedSessions,
    }));
    // Spread after the plan, so these values win. The plan names an athlete that this account
    // doesn't have; as a template it needs neither an athlete nor dates.
    const template = { athlete_id: null, start_date: null, end_date: null, is_template: true };
    await device.sync({ training_plans: [{ ...plan, ...template, weeks: sent }] });
    const page = await openClient(browser, server.url, email);
    await openScreen(page, 'CreateTrainingPlan', { planId: plan.id });
    // Opens the first week, so that the title field of a session is there to be written in.
    await page.getByRole('button', { name: /^Week 1, / }).click();
    pages.push(page);
  }
  const results: Result[] = [];
  for (const [name, field] of Object.entries(fields)) {
    const times: [number[], number[]] = [[], []];
    // 18 rounds for each field, of which the first three aren't counted.
    for (let round = 0; round < warmUps + rounds; round += 1) {
      for (const [side, page] of pages.entries()) {
        await page.bringToFront();
        // The round is part of the text, so a field never gets the same text twice in a row.
        const time = await page.evaluate(pressKeys, { field, text: `Easy run ${round}` });
        if (round >= warmUps) times[side]!.push(time);
      }
    }
    results.push({
      name: `A key press in ${name} among 500 sessions (${median(times[0]).toFixed(1)} ms), against 5`,
      aim: 1.5,
      ratio: median(times[0]) / median(times[1]),
    });
  }
  for (const page of pages) await page.context().close();
  await close();
  return results;
}
