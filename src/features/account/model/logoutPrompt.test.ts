import { i18n } from '@/i18n';
import { makeAthlete } from '@/testing/factories';
import { buildLogoutPrompt } from './logoutPrompt';
import { describePendingChanges, diagnoseSync } from './pendingChangesReport';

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

test('the details of the queue count all changes and show five', () => {
  const queue = Array.from({ length: 7 }, (_, index) => ({
    type: 'athlete',
    action: 'update' as const,
    id: `1234567890${index}`,
    data: { ...makeAthlete() },
    timestamp: '',
  }));
  const text = describePendingChanges(queue);
  expect(text).toContain('athlete:update: 7');
  expect(text.match(/^- athlete:update \(12345678\.\.\.\) \{.{49}$/gm)).toHaveLength(5);
});

const refused = { type: 'daily_sleep', id: '1', reason: 'consent_required' } as const;
test.each([
  {
    success: false,
    conflicts: [],
    errorMessage: 'HTTP 500',
    pendingCount: 3,
    says: /all 3 .*HTTP 500/s,
  },
  { success: true, conflicts: [], errorMessage: null, pendingCount: 0, says: /0 pending/ },
  {
    success: true,
    conflicts: [refused, refused, { ...refused, consent_type: 'health_data' as const }],
    errorMessage: null,
    pendingCount: 3,
    says: /consent_required: 2\n.*\(health_data\): 1\n\nPending now: 3/,
  },
])('the diagnosis says $says', ({ says, ...diagnosis }) => {
  expect(diagnoseSync(diagnosis).message).toMatch(says);
});
