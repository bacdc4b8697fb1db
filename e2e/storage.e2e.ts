import assert from 'node:assert/strict';
import type { storage as appStorage } from '@/data/storage/storage';
import { bundleForPage } from './bundleForPage';
import { journey } from './journey';

declare const storage: typeof appStorage;

journey('what was saved is there after the page was closed at once', async (kestrova) => {
  const device = await kestrova.openDevice();
  await device.signIn(await kestrova.createUser('Jana'));
  // So that it can't come back from the server.
  await device.loseNetwork();
  await device.addAthlete('Klára', 'Nováková', '172');
  await device.page.close();
  await device.openApp();
  await device.seeHeight('Klára Nováková', '172');
  await device.unsentChanges.getByText('1').waitFor();
});

journey('20 MB of records can be written and read', async (kestrova) => {
  const { page } = await kestrova.openDevice();
  const script = await bundleForPage(
    "import { storage } from './src/data/storage/storage'; globalThis.storage = storage;",
  );
  await page.addInitScript({ content: script });
  await page.reload();
  const notes = 'Vítr zleva, '.repeat(900);
  const written = await page.evaluate(async (content) => {
    const diaryEntries = Array.from({ length: 2000 }, (_, index) => ({ id: `${index}`, content }));
    await storage.transaction({ diaryEntries: diaryEntries as never[] });
    return JSON.stringify(await storage.getDiaryEntries()).length;
  }, notes);
  assert.ok(written > 20_000_000);

  await page.reload();
  const read = await page.evaluate(async () => ({
    size: JSON.stringify(await storage.getDiaryEntries()).length,
    inLocalStorage: localStorage.length,
  }));
  assert.deepEqual(read, { size: written, inLocalStorage: 0 });
});

journey('a browser that keeps nothing says so, and the app works on', async (kestrova) => {
  const user = await kestrova.createUser('Jana');
  const faults = [
    () => {
      IDBFactory.prototype.open = () => {
        throw new DOMException('Not here', 'SecurityError');
      };
    },
    () => {
      IDBFactory.prototype.open = () => ({}) as IDBOpenDBRequest;
    },
  ];
  await Promise.all(
    faults.map(async (fault) => {
      const device = await kestrova.openNewDevice({}, fault);
      device.expectOnConsole(/Nothing will be kept/);
      await device.see('This browser gives Kestrova no storage.');
      await device.press('OK');
      await device.skipIntroduction();
      await device.signIn(user);
    }),
  );
});
