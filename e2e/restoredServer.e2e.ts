import { mkdtempSync, rmSync } from 'node:fs';
import { tmpdir } from 'node:os';
import { join } from 'node:path';
import { after } from 'node:test';
import { createServer } from '../backend/createServer';
import { copySqlite } from '../backend/database/copySqlite';
import { shareItem } from '../backend/testing/sharing';
import { journey } from './journey';

const dataDir = mkdtempSync(join(tmpdir(), 'kestrova-restored-'));
after(() => rmSync(dataDir, { recursive: true, force: true }));

journey(
  'work goes on when the server comes back with an older copy of its database',
  async (kestrova) => {
    const { server, clientDir } = kestrova;
    const [jana, petr] = [await kestrova.createUser('Jana'), await kestrova.createUser('Petr')];
    const [phone, laptop] = [await kestrova.openDevice(), await kestrova.openDevice()];
    await Promise.all([phone.signIn(jana), laptop.signIn(petr)]);
    await phone.addAthlete('Klára', 'Nováková', '172');
    await phone.send();
    const copy = join(dataDir, 'copy');
    copySqlite(dataDir, copy);

    await phone.changeHeight('Klára Nováková', '170');
    await phone.addAthlete('Ida', 'Sørensen', '165');
    await phone.send();
    const athletes = await server.database
      .selectFrom('records')
      .select(['id', 'data'])
      .where('type', '=', 'athlete')
      .execute();
    const ida = athletes.find(({ data }) => data.includes('Ida'))!;
    await shareItem(server, 'athlete', ida.id, petr, 'edit');
    await laptop.refresh();
    await laptop.seeHeight('Ida Sørensen', '165');

    for (const device of kestrova.devices) device.expectOnConsole(/Failed to load|ERR_|\[/);
    await server.close();
    const restored = await createServer({
      host: '127.0.0.1',
      port: Number(new URL(server.url).port),
      appVersions: { minimum: '1.0.0', latest: '1.0.0' },
      dataDir: copy,
      clientDir,
    });
    try {
      // Open all the while: it knows an athlete whom the server has forgotten.
      await laptop.changeHeight('Ida Sørensen', '166');
      await laptop.refresh();
      await laptop.openTab('settings');
      await laptop.press('pending change');
      await laptop.see('Waiting for its owner’s device');
      await laptop.press('Close');

      await phone.page.reload();
      await phone.send();
      const tablet = await kestrova.openDevice();
      await tablet.signIn(jana);
      await tablet.seeHeight('Klára Nováková', '170');
      await tablet.seeHeight('Ida Sørensen', '165');

      await shareItem(restored, 'athlete', ida.id, petr, 'edit');
      await laptop.send();
      await tablet.refresh();
      await tablet.seeHeight('Ida Sørensen', '166');
    } finally {
      await restored.close();
    }
  },
  () => ({ dataDir }),
);
