import assert from 'node:assert/strict';
import { readFileSync } from 'node:fs';
import { prepareZXingModule, readBarcodes } from 'zxing-wasm/reader';
import { createAccount } from '../backend/accounts/users';
import { mailedLink } from '../backend/testing/mailedLink';
import { signIn } from '../backend/testing/signIn';
import type { Device } from './device';
import { journey } from './journey';

const accessCard = (device: Device) =>
  device.page.getByRole('button', { name: 'Sharing & Access' }).filter({ visible: true });

const share = async (device: Device, email: string) => {
  await device.page.getByLabel('Email address').fill(email);
  await device.pressInDialog('Share');
  await device.see(`Invitation sent to ${email}`);
  await device.pressInDialog('OK');
};

/** Anything that the app keeps in this browser. */
const storedText = (device: Device) =>
  device.page.evaluate(async () => {
    const texts = [JSON.stringify(localStorage), JSON.stringify(sessionStorage)];
    for (const { name } of await indexedDB.databases()) {
      const database = await new Promise<IDBDatabase>((resolve) => {
        const opening = indexedDB.open(name!);
        opening.onsuccess = () => resolve(opening.result);
      });
      for (const store of database.objectStoreNames) {
        const rows = await new Promise<unknown[]>((resolve) => {
          const reading = database.transaction(store).objectStore(store).getAll();
          reading.onsuccess = () => resolve(reading.result);
        });
        texts.push(JSON.stringify(rows));
      }
      database.close();
    }
    return texts.join();
  });

journey('a coach shares an athlete, changes the right and takes it away', async (kestrova) => {
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const office = await signIn(kestrova.server, jana);
  await office.sync({
    athletes: [{ id: 'ida', firstname: 'Ida', lastname: 'Malá' }],
    shooting_sessions: [{ id: 'prone', athlete_id: 'ida', session_date: '2026-01-10', shots: [] }],
  });
  const laptop = await signIn(kestrova.server, petr);
  await laptop.sync({ athletes: [{ id: 'jan', firstname: 'Jan', lastname: 'Starý' }] });
  const assistant = await kestrova.openDevice();
  await assistant.signIn(petr);
  await assistant.openTab('athletes');
  await assistant.rowOf('Jan Starý').waitFor();
  const head = await kestrova.openDevice();
  await head.signIn(jana);
  await head.openAthlete('Ida Malá');
  await accessCard(head).click();
  await head.see('Not shared with anyone');
  await head.press('Share');
  await share(head, petr.email);
  await head.see('Petr', 'View Only');
  // Known from now on.
  await head.press('Share');
  const dialog = head.page.getByRole('dialog');
  await dialog.getByRole('button', { name: 'Petr' }).click();
  assert.equal(await dialog.getByLabel('Email address').inputValue(), petr.email);
  await head.pressInDialog('Close');

  await assistant.press('Refresh');
  await assistant.rowOf('Ida Malá, .*1 shooting').click();
  await assistant.see('View only');
  await head.press('Petr');
  await head.see('Shared With');
  const changeTo = async (permission: 'View' | 'Edit') => {
    await head.press(`Petr: ${permission}`);
    await head.press(`Petr: ${permission}, selected`);
    await assistant.refresh();
    await assistant.openTab('athletes');
  };
  await changeTo('Edit');
  await assistant.seeNoMore('View only');
  await assistant.changeHeight('Ida Malá', '171');
  await assistant.send();
  await changeTo('View');
  await assistant.see('View only');
  assert.match(await storedText(assistant), /Malá/);

  await head.loseNetwork();
  await head.page.getByRole('button', { name: 'Remove Petr' }).last().click();
  await head.see('This feature requires an internet connection');
  await head.pressInDialog('OK');
  await head.findNetwork();
  await head.page.getByRole('button', { name: 'Remove Petr' }).last().click();
  await head.pressInDialog('Remove');
  await head.see('No shared users');
  await assistant.refresh();
  await assistant.openTab('athletes');
  await assistant.seeNoMore('Malá');
  for (const tab of ['home', 'calendar', 'settings', 'athletes'] as const) {
    await assistant.openTab(tab);
    await assistant.seeNoMore('Malá');
  }
  assert.doesNotMatch(await storedText(assistant), /Malá/);
});

journey('an address without an account gets its access once it is confirmed', async (kestrova) => {
  const { server } = kestrova;
  const jana = await kestrova.createUser('Jana');
  const office = await signIn(server, jana);
  await office.sync({ teams: [{ id: 'juniors', name: 'Juniors' }] });
  const head = await kestrova.openDevice();
  await head.signIn(jana);
  await head.openTab('athletes');
  await head.page.getByRole('tab', { name: 'Teams', exact: true }).click();
  await head.rowOf('Juniors').click();
  await accessCard(head).click();
  await head.press('Not shared with anyone');
  await head.press('Add First User');
  await head.page.getByLabel('Email address').fill('nina@example');
  await head.pressInDialog('Share');
  await head.see('Please enter a valid email address');
  await head.pressInDialog('OK');
  for (const email of ['nina@example.org', 'eva@example.org']) {
    if (email.startsWith('eva')) await head.press('Add User');
    await share(head, email);
    await head.see('Pending Invitations', email);
  }
  await head.press('Revoke Invitation eva@example.org');
  await head.pressInDialog('Revoke');
  await head.seeNoMore('eva@example.org');

  const account = { email: 'nina@example.org', password: 'snow and wind' };
  const consents = ['terms_privacy', 'health_data', 'cycle_data'] as const;
  const preferences = { needs_setup: false };
  await createAccount(server.database, { ...account, name: 'Nina', consents, preferences });
  await (await signIn(server, account)).call('POST /email/resend');
  await fetch(await mailedLink(server, account.email, 'verify-email'), { method: 'POST' });
  const newcomer = await kestrova.openDevice();
  await newcomer.signIn(account);
  await newcomer.openTab('athletes');
  await newcomer.page.getByRole('tab', { name: 'Teams', exact: true }).click();
  await newcomer.rowOf('Juniors').waitFor();
  await head.press('Refresh');
  await head.see('Nina');
  await head.seeNoMore('Pending Invitations');
});

journey('a scanner that reads only dark on white reads both palettes', async (kestrova) => {
  const wasmBinary = readFileSync('node_modules/zxing-wasm/dist/reader/zxing_reader.wasm');
  prepareZXingModule({ overrides: { wasmBinary: new Uint8Array(wasmBinary).buffer } });
  const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
  const office = await signIn(kestrova.server, jana);
  await office.sync({ equipment: [{ id: 'rifle', name: 'Fortner', type: 'rifle' }] });
  const head = await kestrova.openDevice({ colorScheme: 'light' });
  await head.setStoredValue('@kestrova:theme_mode', 'system');
  await head.context.grantPermissions(['clipboard-read', 'clipboard-write']);
  await head.signIn(jana);
  await head.openTab('athletes');
  await head.page.getByRole('tab', { name: 'Equipment', exact: true }).click();
  await head.rowOf('Fortner').click();
  await head.press('Share');
  await head.press('QR Code');
  await head.press('Generate QR Code');
  await head.see('Expires in 15 min');
  let code = '';
  for (const colorScheme of ['light', 'dark'] as const) {
    await head.page.emulateMedia({ colorScheme });
    await head.page.locator(`html[style*="color-scheme: ${colorScheme}"]`).waitFor();
    const picture = new Uint8Array(await head.page.screenshot());
    const found = await readBarcodes(picture, { formats: ['QRCode'], tryInvert: false });
    code = found[0]?.text ?? '';
    assert.match(code, /^[0-9a-f]{32}$/, colorScheme);
  }
  const copied = () => head.page.evaluate('navigator.clipboard.readText()');
  await head.press('Copy Code');
  await head.see('Token copied to clipboard');
  await head.pressInDialog('OK');
  assert.equal(await copied(), code);
  // A browser without a share sheet.
  await head.pressInDialog('Share');
  await head.see('Token copied to clipboard');
  const message = String(await copied());
  assert.match(message, new RegExp(`Use this code to access Fortner: ${code}`));

  const assistant = await kestrova.openDevice();
  await assistant.signIn(petr);
  await assistant.page.goto(/https?:\S+/.exec(message)![0]);
  await assistant.see('Equipment "Fortner" has been shared with you (view access).');
});
