import { useDialogs } from '@/shared/dialogs';
import { makeAthlete, makeShootingSession } from '@/testing/factories';
import { pressTile } from './pressTile';

const session = (athlete_id: string) =>
  makeShootingSession({ id: `of ${athlete_id}`, athlete_id, type: 'zeroing' });

const press = (ids: string[], recorded: string[], assign?: () => void) => {
  const navigate = jest.fn();
  const tile = {
    row: 2,
    column: 3,
    athletes: ids.map((id) => makeAthlete({ id, firstname: id, lastname: '' })),
    sessions: recorded.map(session),
    lastShots: [],
  };
  pressTile({ navigate } as never, 'race', tile, assign);
  return navigate;
};

beforeEach(() => useDialogs.setState([], true));

test('whoever may assign records for the one who stands there, and else assigns', () => {
  const assign = jest.fn();
  expect(press(['ida'], ['ida'], assign)).toHaveBeenCalledWith('ShootingSession', {
    athleteId: 'ida',
    eventId: 'race',
    sessionType: 'zeroing',
    zeroingRow: 2,
    zeroingColumn: 3,
  });
  expect(assign).not.toHaveBeenCalled();
  press([], [], assign);
  press(['ida', 'jan'], [], assign);
  expect(assign).toHaveBeenCalledTimes(2);
});

test.each([
  { ids: ['ida', 'jan'], recorded: ['jan'], opened: 'of jan', choices: [] },
  { ids: ['ida', 'jan'], recorded: [], opened: null, choices: ['OK'] },
  {
    ids: ['ida', 'jan'],
    recorded: ['jan', 'ida'],
    opened: null,
    choices: ['ida', 'jan', 'Cancel'],
  },
])('who may only look sees what was recorded: $recorded', ({ ids, recorded, opened, choices }) => {
  const navigate = press(ids, recorded);
  expect(navigate.mock.calls.map(([, { sessionId }]) => sessionId)).toEqual(opened ? [opened] : []);
  const buttons = useDialogs.getState().flatMap((dialog) => dialog.buttons.map(({ text }) => text));
  expect(buttons).toEqual(choices);
});
