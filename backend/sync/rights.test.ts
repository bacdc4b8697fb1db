/** @jest-environment node */
import { randomUUID } from 'node:crypto';
import { recordKinds } from '@/shared/recordKinds';
import type { Server } from '../createServer';
import { engines, freshDatabase } from '../testing/freshDatabase';
import { addOneOf, allKinds, oneOfEachKind } from '../testing/oneOfEachKind';
import { openDevice } from '../testing/openDevice';
import { connectAthlete, shareItem } from '../testing/sharing';
import { createUser, signIn } from '../testing/signIn';

const allLists = Object.values(recordKinds).map(({ list }) => list as string);

type Row = Record<string, unknown> & { id: string };
type User = { id: string; email: string };

const { athletes: athlete, events: event, teams: team, equipment: rifle } = oneOfEachKind;
const inEvent = { id: randomUUID(), athlete_id: athlete.id, event_id: event.id, notes: 'in it' };

/** Shootings in the event have a name of their own. */
const nameOf = (list: string, { id }: Row) => (id === inEvent.id ? 'event_shootings' : list);

const trainings = ['shooting_sessions', 'event_shootings', 'training_plans'];
const diary = ['diary_entries', 'diary_activities', 'diary_entry_shooting_sessions'];
const coached = [...trainings, ...diary, 'plan_completions', 'athlete_availabilities'];
/** What the athlete shares, and what not. Of her cycle she alone writes. */
const sharedCycle = ['female_cycles', 'cycle_settings'];
const sharedHealth = ['fitness_metrics', ...sharedCycle];
const hiddenHealth = ['daily_sleeps', 'female_cycle_bbt'];
const ofEvent = ['events', 'event_athletes', 'zeroing_groups', 'zeroing_cells'];
const throughAthlete = ['athletes', 'events', 'event_athletes'];
const ofTeam = ['teams', 'athlete_teams'];
const ofRifle = ['equipment', 'equipment_maintenance'];

interface Case {
  who: string;
  /** How the user comes to it. */
  become?: (server: Server, user: User) => Promise<void>;
  sees: string[];
  changes: string[];
}

const sharedWith =
  (type: string, { id }: { id: string }, permission: 'edit' | 'view') =>
  (server: Server, user: User) =>
    shareItem(server, type, id, user, permission);

const cases: Case[] = [
  { who: 'a stranger', sees: [], changes: [] },
  {
    who: 'an athlete’s viewer',
    become: sharedWith('athlete', athlete, 'view'),
    sees: [...throughAthlete, ...coached, ...sharedHealth],
    changes: [],
  },
  {
    who: 'an athlete’s editor',
    become: sharedWith('athlete', athlete, 'edit'),
    sees: [...throughAthlete, ...coached, ...sharedHealth],
    changes: ['athletes', ...coached, 'fitness_metrics'],
  },
  {
    who: 'a team’s viewer',
    become: sharedWith('team', team, 'view'),
    sees: [
      ...ofTeam,
      ...throughAthlete,
      ...trainings,
      'plan_completions',
      'athlete_availabilities',
    ],
    changes: [],
  },
  {
    who: 'a team’s editor',
    become: sharedWith('team', team, 'edit'),
    sees: [...ofTeam, ...throughAthlete, ...coached, ...sharedHealth],
    changes: [...ofTeam, 'athletes', ...coached, 'fitness_metrics'],
  },
  {
    who: 'an event’s viewer',
    become: sharedWith('event', event, 'view'),
    sees: [...ofEvent, 'athletes', 'event_shootings'],
    changes: [],
  },
  {
    who: 'an event’s editor',
    become: sharedWith('event', event, 'edit'),
    sees: [...ofEvent, 'athletes', 'event_shootings'],
    changes: [...ofEvent, 'event_shootings'],
  },
  {
    who: 'an item’s viewer',
    become: sharedWith('equipment', rifle, 'view'),
    sees: ofRifle,
    changes: [],
  },
  {
    who: 'an item’s editor',
    become: sharedWith('equipment', rifle, 'edit'),
    sees: ofRifle,
    changes: ofRifle,
  },
  {
    who: 'the connected athlete',
    become: (server, user) => connectAthlete(server, athlete.id, user),
    // Of the items those that she carries.
    sees: [
      ...throughAthlete,
      ...coached,
      ...sharedHealth,
      ...hiddenHealth,
      ...ofRifle,
      'athlete_equipment',
    ],
    changes: ['athletes', ...coached, ...sharedHealth, ...hiddenHealth, 'athlete_equipment'],
  },
];

describe.each(engines)('on %s', (engine) => {
  const database = freshDatabase(engine);
  let server: Server;
  let coach: User;
  /** As the owner gets them. */
  let records: [list: string, row: Row][];

  beforeAll(async () => {
    server = await database.startServer();
    coach = await createUser(server, 'Jana');
    const device = openDevice(server);
    await device.signIn(coach.email);
    for (const kind of allKinds) await addOneOf(device, kind);
    await device.storage.updateAthlete(athlete.id, {
      health_sharing_settings: {
        share_resting_hr: true,
        share_sleep: false,
        share_recovery: false,
      },
    });
    await device.sync();
    const phone = await signIn(server, coach);
    await phone.sync({ shooting_sessions: [inEvent] });
    phone.forget();
    records = liveRows((await phone.sync()).changes);
  }, 60_000);

  const liveRows = (changes: Record<string, unknown>) =>
    allLists.flatMap((list) =>
      ((changes[list] ?? []) as Row[])
        .filter((row) => !row.deleted_at && !row.share_revoked)
        .map((row): [string, Row] => [list, row]),
    );

  test('the owner sees each kind', () => {
    expect(records.map(([list, row]) => nameOf(list, row)).sort()).toEqual(
      [...allLists, 'event_shootings'].sort(),
    );
  });

  test.each(cases)('$who sees and changes what the right gives', async (given) => {
    const user = await createUser(server, 'Petr');
    await given.become?.(server, user);
    const laptop = await signIn(server, user);
    const seen = liveRows((await laptop.sync()).changes);
    const namesOf = (rows: typeof seen) => rows.map(([list, row]) => nameOf(list, row)).sort();
    expect(namesOf(seen)).toEqual([...given.sees].sort());

    for (const [route, list] of [
      ['GET /athletes', 'athletes'],
      ['GET /shooting-sessions', 'shooting_sessions'],
      ['GET /equipment', 'equipment'],
    ] as const) {
      const rows: Row[] = (await laptop.call(route)).body.data;
      const ids = seen.flatMap(([name, { id }]) => (name === list ? id : []));
      expect(rows.map(({ id }) => id).sort()).toEqual(ids.sort());
    }

    const changed = [];
    for (const [list, row] of records) {
      const { reasons } = await laptop.sync({
        [list]: [{ ...row, revision: 2_000_000_000, notes: user.id }],
      });
      if (reasons.length === 0) changed.push(nameOf(list, row));
    }
    expect(changed.sort()).toEqual([...given.changes].sort());
  });
});
