import { RecordGone } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { applyServerChanges } from '@/server/sync/merge/applyServerChanges';
import { makeEvent, makeEventAthlete } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { changeEntry, enterAthlete } from './commands';

const entry = makeEventAthlete({ id: 'one', event_id: 'race', athlete_id: 'ida', bib_number: '7' });

beforeEach(startAnew);

test('an athlete is entered once, and keeps the entry that is there', async () => {
  const ida = { event_id: 'race', athlete_id: 'ida' };
  await storage.change((draft) => enterAthlete(draft, ida, { bib_number: '7' }));
  await storage.change((draft) => enterAthlete(draft, ida, { start_time: '10:00:30' }));
  await storage.change((draft) => enterAthlete(draft, ida));
  expect(await storage.getEventAthletes()).toMatchObject([
    { ...ida, bib_number: '7', start_time: '10:00:30' },
  ]);
});

test.each([
  ['here', () => storage.removeEventAthlete('one')],
  [
    'on another device',
    () =>
      applyServerChanges({ event_athletes: [{ id: 'one', deleted_at: '2026-02-14T09:00:00Z' }] }),
  ],
])(
  'an athlete taken off the list %s by mistake comes back as before, but for a bib that is taken',
  async (_, remove) => {
    const ida = { event_id: 'race', athlete_id: 'ida' };
    const noted = { bib_number: '7', start_time: '10:00:30', finish_time_ms: 90_000 };
    await storage.setEvents([makeEvent({ id: 'race' })]);
    await storage.setEventAthletes([{ ...entry, ...noted }]);
    await remove();
    await storage.change((draft) => enterAthlete(draft, { ...ida, event_id: 'camp' }));
    await storage.change((draft) => enterAthlete(draft, ida));
    const [camp, race] = await storage.getEventAthletes();
    expect(camp?.bib_number).toBe(null);
    expect(race).toMatchObject({ ...ida, ...noted });

    await storage.removeEventAthlete(race!.id);
    await storage.change(async (draft) => {
      await enterAthlete(draft, { event_id: 'race', athlete_id: 'petr' }, { bib_number: '7' });
      await enterAthlete(draft, ida);
    });
    const again = (await storage.getEventAthletes()).find(
      ({ event_id, athlete_id }) => event_id === 'race' && athlete_id === 'ida',
    );
    expect(again).toMatchObject({ bib_number: null, finish_time_ms: 90_000 });
  },
);

test('who has a finish time has finished, until somebody says otherwise', async () => {
  await storage.setEventAthletes([entry]);
  await changeEntry(entry, { finish_time_ms: 90_000 });
  const [finished] = await storage.getEventAthletes();
  expect(finished).toMatchObject({ finish_time_ms: 90_000, is_finished: true });
  await changeEntry(finished!, { is_finished: false });
  await changeEntry(finished!, { finish_time_ms: null });
  expect(await storage.getEventAthletes()).toMatchObject([{ is_finished: false }]);
  // In the wrong row.
  await changeEntry(entry, { finish_time_ms: 95_000 });
  await changeEntry(entry, { finish_time_ms: null });
  expect(await storage.getEventAthletes()).toMatchObject([{ is_finished: false }]);
});

test('of an event that the user may not see any more, no start list is kept', async () => {
  const event = makeEvent({ id: 'race' });
  await storage.setEvents([event]);
  await storage.setEventAthletes([entry, { ...entry, id: 'two', athlete_id: 'petr' }]);
  await storage.removeEventAthlete('one');
  const deleted_at = '2026-02-14T09:00:00Z';
  await applyServerChanges({
    events: [{ id: 'race', deleted_at }],
    event_athletes: [{ id: 'two', deleted_at }],
  });
  await storage.setEvents([event]);
  for (const athlete_id of ['ida', 'petr']) {
    await storage.change((draft) => enterAthlete(draft, { event_id: 'race', athlete_id }));
  }
  expect((await storage.getEventAthletes()).map(({ bib_number }) => bib_number)).toEqual([
    null,
    null,
  ]);
});

test('an edit of an entry that gave way to another one reaches that one', async () => {
  await storage.setEventAthletes([{ ...entry, id: 'other', bib_number: null }]);
  await changeEntry(entry, { rank: 3 });
  const [stored] = await storage.getEventAthletes();
  expect(stored).toMatchObject({ id: 'other', bib_number: null, rank: 3 });
  // Whoever is asked which of two versions stays sees when each was changed.
  expect(stored?.updated_at).not.toBe(entry.updated_at);
});

test('an entry that is gone is not made anew', async () => {
  await storage.setEventAthletes([{ ...entry, id: 'other', athlete_id: 'petr' }]);
  await expect(changeEntry(entry, { rank: 3 })).rejects.toThrow(RecordGone);
});
