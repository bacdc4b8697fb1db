import assert from 'node:assert/strict';
import { createServer } from 'node:http';
import type { AddressInfo } from 'node:net';
import { after, before } from 'node:test';
import { START_LIST_HOST } from '@/shared/config';
import { signIn } from '../backend/testing/signIn';
import { becomesTrue } from './becomesTrue';
import { journey, type Kestrova } from './journey';
import { photograph, photographTable, printToPdf } from './printedStartList';

const clock = (index: number) =>
  `10:${String(Math.floor(index / 2)).padStart(2, '0')}:${index % 2 ? '30' : '00'}`;

const names = [
  'NOVÁKOVÁ Klára',
  'HORÁKOVÁ Ida',
  'SVOBODOVÁ Tereza',
  'DVOŘÁKOVÁ Anna',
  'KOWALSKA Zofia',
];
const others = ['ČERNÁ', 'PROCHÁZKOVÁ', 'KUČEROVÁ', 'VESELÁ', 'LEWANDOWSKA', 'WIŚNIEWSKA'];

/** Forty rows, of which the first five name athletes of the coach. */
const rows = Array.from({ length: 40 }, (_, index) => [
  String(index + 1),
  names[index] ?? `${others[index % 6]} ${['Lucie', 'Eliška', 'Adéla'][index % 3]}`,
  String(4 + (index % 4)).padStart(2, '0'),
  index % 2 ? 'W17' : 'JW',
  index % 2 ? 'POL' : 'CZE',
  index % 3 ? 'Ski Club North' : 'SK Jablonec',
  clock(index),
]);

const own = [
  ['Klára', 'Nováková', '2004-03-18'],
  ['Ida', 'Horáková', '2005-02-11'],
  ['Ida', 'Horáková', '2005-07-01'],
  ['Tereza', 'Svobodová', '2006-11-30'],
  // Another one of this name is on the list.
  ['Anna', 'Dvořáková', '1999-01-01'],
].map(([firstname, lastname, birth_date], index) => ({
  id: `athlete${index}`,
  firstname,
  lastname,
  birth_date,
}));

/** A coach on the page of a race; one of their athletes is entered, under another bib. */
async function openRace(kestrova: Kestrova) {
  const user = await kestrova.createUser('Jana');
  const phone = await signIn(kestrova.server, user);
  const race = { id: 'race', name: 'City Race', event_date: '2026-12-20' };
  await phone.sync({
    events: [{ ...race, event_type: 'competition' }],
    athletes: own,
    event_athletes: [{ id: 'entry', event_id: 'race', athlete_id: 'athlete3', bib_number: '99' }],
  });
  const device = await kestrova.openDevice();
  await device.signIn(user);
  await device.openTab('calendar');
  await device.page.getByRole('button', { name: /^City Race/ }).click();
  /** By athlete: bib and start time as the server has them. */
  const entries = async () => {
    const { changes } = await phone.sync();
    return Object.fromEntries(
      changes.event_athletes!.map((entry) => [
        entry.athlete_id,
        [entry.bib_number, entry.start_time],
      ]),
    );
  };
  return { device, entries };
}

journey('a printed start list is photographed and read without a network', async (kestrova) => {
  const { device, entries } = await openRace(kestrova);
  const { page } = device;
  const buffer = await photograph(device.context.browser()!, rows);
  await device.press('Import');
  await becomesTrue(page, async () => {
    const kept = await caches.open('photo-reader');
    return (await kept.keys()).length === 3;
  });
  await device.loseNetwork();
  await device.press('Choose PDF');
  await page.getByRole('dialog').getByText('requires an internet connection').waitFor();
  await device.press('OK');

  const choose = async () => {
    const choosing = page.waitForEvent('filechooser');
    await device.press('Choose photo');
    await (await choosing).setFiles({ name: 'list.jpg', mimeType: 'image/jpeg', buffer });
  };
  await choose();
  await device.press('Cancel');
  await choose();
  await device.see('Reading the start list', 'Your athletes on this list');
  const tick = (name: string) => page.getByRole('checkbox', { name });
  await tick('Klára Nováková').waitFor();
  // Of Anna Dvořáková the reader may miss the year that tells her from the other one.
  assert.equal(await page.getByRole('checkbox', { checked: true }).count(), 2);
  await device.see('Bib 99 → 3 · Start — → 10:01', 'Several of your athletes fit');
  assert.equal(await tick('HORAKOVA Ida').isDisabled(), true);
  await page.getByRole('radio').last().click();
  await device.press('Apply to 3 athletes');
  await device.see('Start list imported', 'Added: 2 · Updated: 1 · Unchanged: 0');
  await device.press('OK');

  await page.getByRole('button', { name: 'Ida Horáková, 2' }).waitFor();
  await device.see('Athletes (3)', '10:00:30');
  await device.findNetwork();
  await device.send();
  assert.deepEqual(await entries(), {
    athlete0: ['1', '10:00:00'],
    athlete2: ['2', '10:00:30'],
    athlete3: ['3', '10:01:00'],
  });
});

journey('a photographed table is read though its lines hide most words', async (kestrova) => {
  const { device } = await openRace(kestrova);
  const table = rows
    .slice(0, 18)
    .map(([bib, name, , , , club, start]) => [bib!, name!, club!, '09:00:00', start!]);
  const heads = ['Startnr', 'Navn', 'Klubb', 'Innskyting', 'Starttid'];
  const buffer = await photographTable(device.context.browser()!, [heads, ...table]);
  await device.press('Import');
  const choosing = device.page.waitForEvent('filechooser');
  await device.press('Choose photo');
  await (await choosing).setFiles({ name: 'list.jpg', mimeType: 'image/jpeg', buffer });
  await device.see('Your athletes on this list', 'Bib 99 → 3 · Start — → 10:01');
});

/** Stands for the federation's registry. */
let published: Buffer | undefined;
const registry = createServer((_, answer) =>
  published ? answer.end(published) : answer.writeHead(404).end(),
);
before(() => new Promise<void>((resolve) => registry.listen(0, '127.0.0.1', resolve)));
after(() => registry.close());

journey(
  'a start list comes as a file, or by its link',
  async (kestrova) => {
    const { device, entries } = await openRace(kestrova);
    const { page } = device;
    const pdf = await printToPdf(device.context.browser()!, rows);
    await device.press('Import');
    const pick = async (buffer: Buffer) => {
      const choosing = page.waitForEvent('filechooser');
      await device.press('Choose PDF');
      await (await choosing).setFiles({
        name: 'a/../list.pdf',
        mimeType: 'application/pdf',
        buffer,
      });
    };
    device.expectOnConsole(/could not be read/, /422/);
    await pick(Buffer.from('no PDF'));
    await device.see('This file cannot be read');
    await pick(pdf);
    await device.see('Český pohár, sprint juniorky', '20 Dec 2026', 'Klára Nováková');
    await device.see('another birth year (2007)', '36 other athletes on the list are not yours.');

    await device.press('Choose another list');
    const link = page.getByRole('textbox', { name: 'Link to the start list' });
    await link.fill(`http://${START_LIST_HOST}/list.pdf`);
    await device.press('Read link');
    await device.see(`Use the link to the start list PDF on ${START_LIST_HOST}`);
    await link.fill(`https://${START_LIST_HOST}/list.pdf`);
    await device.press('Read link');
    await device.see('The start list could not be downloaded');
    published = pdf;
    await link.press('Enter');
    await page.getByRole('checkbox', { name: 'Klára Nováková' }).click();
    await page.getByRole('checkbox', { name: 'Tereza Svobodová' }).waitFor();
    await device.press('Apply to 1 athlete');
    await device.see('Added: 0 · Updated: 1 · Unchanged: 0');
    await device.press('OK');
    await device.send();
    assert.deepEqual(await entries(), { athlete3: ['3', '10:01:00'] });
  },
  () => ({ startListSource: `http://127.0.0.1:${(registry.address() as AddressInfo).port}` }),
);
