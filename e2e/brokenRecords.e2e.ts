import { randomUUID } from 'node:crypto';
import { shareItem } from '../backend/testing/sharing';
import { createUser, signIn } from '../backend/testing/signIn';
import { storeUnchecked } from '../backend/testing/storeUnchecked';
import { journey } from './journey';

/** As anybody could write them before the server looked at the fields. */
const broken = [
  { type: 'event', list: 'events', fields: { name: { a: 1 }, event_date: 5 } },
  { type: 'athlete', list: 'athletes', fields: { firstname: { a: 1 }, birth_date: 5 } },
  { type: 'equipment', list: 'equipment', fields: { name: { a: 1 }, custom_fields: 5 } },
  { type: 'team', list: 'teams', fields: { name: { a: 1 }, color: 5 } },
];

journey(
  'with a stranger’s broken records the app opens, and its user can sign out',
  async (kestrova) => {
    const { server } = kestrova;
    const jana = await kestrova.createUser('Jana');
    const stranger = await signIn(server, await createUser(server, 'Stranger'));
    for (const { type, list, fields } of broken) {
      const id = randomUUID();
      await stranger.sync({ [list]: [{ id }] });
      await storeUnchecked(server, { id, ...fields });
      await shareItem(server, type, id, jana);
    }
    const device = await kestrova.openDevice();
    device.expectOnConsole(/is not a function/, /not valid as a React child/);
    await device.enterAccount(jana);
    await device.see('This screen stopped working');
    await device.page.reload();
    await device.see('This screen stopped working');
    await device.openTab('settings');
    await device.press('Logout');
    await device.page.getByRole('dialog').getByRole('button', { name: 'Logout' }).click();
    await device.page.getByLabel('Email').waitFor();
  },
);
