import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { addDays, toDateString } from '@/shared/days';
import { makeAthlete, makeShootingSession, makeShot, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import type { ShootingSession } from '../model/shootingSession';
import type { Shot } from '../model/shot';
import { PaneBook } from './PaneBook';

const klara = makeAthlete();
const today = toDateString(new Date());
const ofToday = makeShootingSession({
  id: 'today',
  type: 'race',
  event_id: 'cup',
  session_date: today,
});
const shotOn = (target_number: number, shooting_session_id = 'today') =>
  makeShot({ id: `${shooting_session_id}-${target_number}`, target_number, shooting_session_id });

let pane: PaneBook;

async function open(sessions: ShootingSession[] = [], shots: Shot[] = []) {
  await startAnew();
  await storage.setShootingSessions(sessions);
  await storage.setShots(shots);
  appStore.setState({ user: makeUser(), athletes: [klara], shootingSessions: sessions, shots });
  pane = new PaneBook({
    eventId: 'cup',
    sessionType: 'race',
    athleteId: klara.id,
    takesLapsWithShots: () => true,
  });
  pane.watch();
}
afterEach(() => pane.close());

const numbers = async () =>
  (await storage.getShots()).map(({ target_number, id }) => [id, target_number]);
const shown = () =>
  pane.state
    .getState()
    .targets.map(({ sessionId, targetNumber }) => `${sessionId} ${targetNumber}`);

test('a bout is one session with numbered targets', async () => {
  await open();
  pane.addShot(50, 50);
  pane.addTarget();
  pane.addShot(50, 50);
  await pane.saveImmediately();
  pane.addTarget();
  pane.addShot(50, 50);
  await pane.saveImmediately();
  expect(await storage.getShootingSessions()).toMatchObject([{ type: 'race', event_id: 'cup' }]);
  expect((await storage.getShots()).map((shot) => shot.target_number)).toEqual([1, 2, 3]);
});

test('the next target stays open while a colleague corrects the one before it', async () => {
  await open();
  pane.addShot(50, 50);
  await pane.saveImmediately();
  pane.addTarget();
  const [shot] = await storage.getShots();
  await storage.transaction({ shots: [{ ...shot!, position_x: 58 }] });
  pane.addShot(50, 50);
  await pane.saveImmediately();
  const shots = await storage.getShots();
  expect(shots.map(({ target_number, position_x }) => [target_number, position_x])).toEqual([
    [1, 58],
    [2, 50],
  ]);
  expect(await storage.getShootingSessions()).toHaveLength(1);
});

test('a removed target gives its number to the next, and boards move along', async () => {
  const dry_fire_results = [{ target_number: 3, hits: [true, true, true, true, true] }];
  await open([{ ...ofToday, dry_fire_results }], [shotOn(1), shotOn(2), shotOn(3)]);
  pane.removeTarget({ sessionId: 'today', targetNumber: 2 });
  await pane.saveImmediately();
  expect(await numbers()).toEqual([
    ['today-1', 1],
    ['today-3', 2],
  ]);
  expect((await storage.getShootingSessions())[0]!.dry_fire_results).toMatchObject([
    { target_number: 2 },
  ]);
  expect(await storage.getDeletedShots()).toMatchObject([{ id: 'today-2' }]);
});

test('the only target is emptied, and its session stays', async () => {
  await open([ofToday], [shotOn(1)]);
  pane.removeTarget({ sessionId: 'today', targetNumber: 1 });
  await pane.saveImmediately();
  expect(shown()).toEqual(['today 1']);
  expect(await storage.getShootingSessions()).toHaveLength(1);
  expect(await storage.getShots()).toEqual([]);
});

const board = [{ target_number: 1, hits: [false, false, false, false, false] }];
const old = { ...ofToday, session_date: '2026-01-10' };
test.each([
  { name: 'one of today', sessions: [ofToday], shots: [shotOn(1)], goesOn: true },
  { name: 'an empty one of today', sessions: [ofToday], shots: [], goesOn: true },
  { name: 'an older one', sessions: [old], shots: [shotOn(1)], goesOn: false },
  {
    name: 'the zeroing of today',
    sessions: [{ ...ofToday, type: 'zeroing' }],
    shots: [shotOn(1)],
    goesOn: false,
  },
  {
    name: 'one of a colleague',
    sessions: [{ ...ofToday, user_id: 'eva' }],
    shots: [shotOn(1)],
    goesOn: false,
  },
  {
    name: 'one with a board',
    sessions: [{ ...ofToday, dry_fire_results: board }],
    shots: [],
    goesOn: false,
  },
])('a pane goes on with $name: $goesOn', async ({ sessions, shots, goesOn }) => {
  await open(sessions as ShootingSession[], shots);
  expect(pane.current.sessionId === 'today').toBe(goesOn);
  pane.addTarget();
  expect(pane.current).toMatchObject({ type: 'race' });
  expect(pane.current.sessionId === 'today').toBe(goesOn);
});

test('a pane that stayed open overnight begins the next day prone', async () => {
  await open();
  pane.setStance('standing');
  pane.addShot(50, 50);
  await pane.saveImmediately();
  pane.addTarget();
  expect(pane.current.stance).toBe('standing');
  jest.useFakeTimers({ now: addDays(new Date(), 1), doNotFake: ['setTimeout', 'setImmediate'] });
  pane.addTarget();
  jest.useRealTimers();
  expect(pane.current.stance).toBe('prone');
});

test('after five shots a pane opens on the next target', async () => {
  const shots = [1, 2, 3, 4, 5].map((number) => ({
    ...shotOn(1),
    id: `shot ${number}`,
    shot_number: number,
  }));
  await open([ofToday], shots);
  pane.addShot(50, 50);
  await pane.saveImmediately();
  expect(shown()).toEqual(['today 1', 'today 2']);
  expect((await numbers()).map(([, target]) => target)).toEqual([1, 1, 1, 1, 1, 2]);
});
