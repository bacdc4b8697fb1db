import assert from 'node:assert/strict';
import { shareItem } from '../backend/testing/sharing';
import { signIn } from '../backend/testing/signIn';
import { journey } from './journey';
import { Range } from './range';

journey(
  'a colleague who knows none of the athletes records at a shared event',
  async (kestrova) => {
    const { server } = kestrova;
    const [owner, colleague] = [
      await kestrova.createUser('Jana'),
      await kestrova.createUser('Petr'),
    ];
    const today = new Date().toISOString().slice(0, 10);
    const athletes = [
      { id: 'Klára', firstname: 'Klára' },
      { id: 'Ida', firstname: 'Ida' },
      { id: 'guest', firstname: 'Guest 01', is_guest: true, guest_event_id: 'race' },
    ];
    await (await signIn(server, owner)).sync({
      events: [{ id: 'race', name: 'City Race', event_date: today, event_type: 'competition' }],
      athletes,
      event_athletes: athletes.map(({ id }, index) => ({
        id: `entry of ${id}`,
        event_id: 'race',
        athlete_id: id,
        bib_number: String(index + 1),
      })),
    });
    await shareItem(server, 'event', 'race', colleague, 'edit');

    const tablet = await kestrova.openDevice({ hasTouch: true });
    await tablet.signIn(colleague);
    await tablet.page.getByRole('button', { name: /City Race/ }).click();
    await tablet.see('Athletes (3)', 'Ida');
    await tablet.page.getByRole('button', { name: 'Klára, 1' }).click();
    const range = new Range(tablet.page);
    await range.shoot([50, 50], [40, 45]);
    await range.saveState.getByText('✓').waitFor();
    await tablet.page.getByTestId('recorder-back').click();
    await tablet.send();
    await tablet.openTab('athletes');
    await tablet.see('No athletes yet');

    const phone = await kestrova.openDevice();
    await phone.signIn(owner);
    await phone.page.getByRole('button', { name: /City Race/ }).click();
    await phone.press('Athlete: Klára');
    await phone.see('2 shots');

    const parent = await kestrova.createUser('Eva');
    await shareItem(server, 'event', 'race', parent, 'view');
    const guest = await kestrova.openDevice();
    await guest.signIn(parent);
    await guest.page.getByRole('button', { name: /City Race/ }).click();
    await guest.see('Athletes (3)', 'All Shootings');
    assert.equal(await guest.page.getByRole('button', { name: 'Start Shooting' }).count(), 0);
  },
);
