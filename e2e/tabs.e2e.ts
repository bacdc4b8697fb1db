import assert from 'node:assert/strict';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { after, before, beforeEach, test } from 'node:test';
import { type Browser, type BrowserContext, chromium, type Page } from 'playwright-core';
import type { TabState } from '@/platform/tabTurns.types';
import { provideChromium } from '../scripts/chromium';
import { bundleForPage } from './bundleForPage';
import { journey } from './journey';
import type { TabPage } from './tabsPage';

declare const tab: TabPage;

let script: string;
const server = createServer(({ url }, response) => {
  const isScript = url === '/tab.js';
  response.setHeader('content-type', isScript ? 'text/javascript' : 'text/html; charset=utf-8');
  response.end(isScript ? script : '<!doctype html><body><script src="/tab.js"></script>');
});
let browser: Browser;
let context: BrowserContext;

before(async () => {
  script = await bundleForPage("import './e2e/tabsPage'");
  await new Promise<void>((resolve) => server.listen(0, 'localhost', resolve));
  browser = await chromium.launch({ executablePath: provideChromium() });
});
beforeEach(async () => {
  context = await browser.newContext();
});
after(async () => {
  await browser.close();
  server.close();
});

const place = (page: Page, where: Parameters<TabPage['place']>[0]) =>
  page.evaluate((to) => tab.place(to), where);
const add = (page: Page, name: string) => page.evaluate((given) => tab.add(given), name);
const names = (page: Page) => page.evaluate(() => tab.names());
const becomes = (page: Page, state: TabState) =>
  page.waitForFunction((expected) => tab.state === expected, state);

async function openTab(): Promise<Page> {
  const page = await context.newPage();
  page.on('pageerror', (error) => {
    throw error;
  });
  await page.goto(`http://localhost:${(server.address() as AddressInfo).port}`);
  await becomes(page, 'working');
  return page;
}

async function turn(from: Page, to: Page): Promise<void> {
  await place(from, 'behind');
  await place(to, 'in front');
  await becomes(to, 'working');
}

test('edits made in turn in two tabs are all there', async () => {
  const first = await openTab();
  await add(first, 'Klára');
  await place(first, 'behind');
  const second = await openTab();
  await add(second, 'Ida');
  await turn(second, first);
  await add(first, 'Eva');
  await turn(first, second);
  await add(second, 'Jana');
  assert.deepEqual(await names(second), ['Klára', 'Ida', 'Eva', 'Jana']);
});

test('a save in many steps ends before another tab takes over', async () => {
  const other = await openTab();
  await place(other, 'behind');
  const saving = await openTab();
  const save = saving.evaluate(async () => {
    for (let step = 1; step <= 200; step += 1) await tab.add(`${step}`);
  });
  await turn(saving, other);
  assert.equal((await names(other)).length, 200);
  await save;
});

test('a hung tab keeps nobody out, and what it writes later changes nothing', async () => {
  const hung = await openTab();
  await add(hung, 'Klára');
  await place(hung, 'behind');
  const devTools = await context.newCDPSession(hung);
  await devTools.send('Debugger.enable');
  await devTools.send('Debugger.pause');
  const lateSave = hung.evaluate(() => tab.add('Too late').catch((error) => error.name));

  const other = await openTab();
  await add(other, 'Ida');
  await devTools.send('Debugger.resume');
  assert.equal(await lateSave, 'StoreTakenError');
  assert.deepEqual(await names(other), ['Klára', 'Ida']);

  await turn(other, hung);
  await add(hung, 'Eva');
  assert.deepEqual(await names(hung), ['Klára', 'Ida', 'Eva']);
});

test('of two windows side by side the one with the focus works', async () => {
  const left = await openTab();
  const right = await openTab();
  await becomes(left, 'resting');
  // Coming into view alone takes nothing from a window that is in view …
  await place(left, 'behind');
  await place(left, 'beside');
  await becomes(left, 'resting');
  await add(right, 'Ida');

  await place(right, 'beside');
  await place(left, 'in front');
  await becomes(left, 'working');
  await becomes(right, 'resting');
  // … but from one that is not.
  await place(right, 'behind');
  await place(left, 'behind');
  await place(right, 'beside');
  await becomes(right, 'working');
});

journey('a half-written form waits while another tab is used', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.signIn(await kestrova.createUser('Jana'));
  await device.addAthlete('Klára', 'Nováková');
  await device.press('Add Athlete');
  const { page } = device;
  await page.getByLabel('First name').fill('Ida');

  await device.openApp();
  await device.openTab('athletes');
  await device.changeHeight('Klára Nováková', '172');
  await page.getByRole('button', { name: 'Continue here' }).click();
  await page.getByLabel('Last name').click();
  await page.keyboard.type('Sørensen');
  await page.getByRole('button', { name: 'Save' }).click();
  await page.getByText('Ida Sørensen').waitFor();
  await page.getByRole('button', { name: /^Klára Nováková/ }).click();
  await page.getByText('172 cm').waitFor();
});
