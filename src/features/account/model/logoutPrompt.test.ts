import { i18n } from '@/i18n';
import { buildLogoutPrompt } from './logoutPrompt';

const changes = (...types: string[]) => types.map((type) => ({ type }));

test.each([
  {
    name: 'nothing',
    queue: [],
    warns: false,
    offersSync: false,
    message: 'Are you sure you want to logout?',
  },
  {
    name: 'a queue that can’t be read',
    queue: null,
    warns: true,
    offersSync: true,
    message: expect.stringContaining('could not check'),
  },
  {
    name: 'changes',
    queue: changes('zeroing_cell', 'event_athlete', 'athlete', 'event', 'athlete', 'live_map'),
    warns: true,
    offersSync: true,
    message: `Logging out deletes the data on this device. 6 changes have not reached the server yet:

Athletes: 2
Events: 2
Other: 1
Zeroing: 1`,
  },
])('signing out with $name unsent', ({ queue, warns, offersSync, message }) => {
  const prompt = buildLogoutPrompt(queue, true, i18n.t);
  expect(prompt).toMatchObject({ warning: warns, offerSyncFirst: offersSync, message });
});

test('refused texts are warned of, and to synchronise first would not help them', () => {
  const alone = buildLogoutPrompt([], true, i18n.t, { refusedCount: 2 });
  expect(alone).toMatchObject({ warning: true, offerSyncFirst: false });
  expect(alone.message).toMatch(/^2 texts that the server did not accept/);
  expect(buildLogoutPrompt(changes('event'), true, i18n.t, { refusedCount: 1 }).message).toMatch(
    /Events: 1\n\n1 text that/,
  );
});

test('a half-written diary entry is warned of, whatever else is lost', () => {
  const hasDrafts = true;
  expect(buildLogoutPrompt([], true, i18n.t, { hasDrafts })).toMatchObject({
    warning: true,
    offerSyncFirst: false,
    message: expect.stringMatching(/^Diary entries that you have begun/),
  });
  const { message } = buildLogoutPrompt(changes('event'), true, i18n.t, { hasDrafts });
  expect(message).toMatch(/Events: 1\n\nDiary entries that you have begun/);
});
