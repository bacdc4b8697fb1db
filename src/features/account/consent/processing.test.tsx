/*
 * Renders the restriction and objection cards against a fake server, and checks what the dialogs
 * say and which changes are sent. The helpers press buttons, tick boxes and read dialogs by their
 * visible names and texts, so the tests depend on the English translations. Each test ends by
 * comparing the full list of changing requests, which also shows that nothing else was sent.
 */
import { act, fireEvent, screen } from '@testing-library/react';
import { answerDialog, useDialogs } from '@/shared/dialogs';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { orTell } from '@/ui/orTell';
import { ObjectionCard } from './ObjectionCard';
import { RestrictionCard } from './RestrictionCard';

/**
 * isBusy stays false throughout, so no button is held back between the steps of a test.
 */
const work = { isBusy: false, run: orTell };
/**
 * The async act lets the promises started by the click settle and the screen update before the
 * next step looks at it.
 */
const press = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('button', { name })));
const tick = (name: string) =>
  act(async () => fireEvent.click(screen.getByRole('checkbox', { name })));
/**
 * Loading a status is a GET and changes nothing, so it is left out.
 */
const changes = () =>
  server.requests
    .filter(({ call }) => !call.startsWith('GET'))
    .map(({ call, body }) => [call, body]);
/** What the open dialog says; it is answered. */
const told = () => {
  // Takes the first open dialog and presses its last button. Each call uses up one dialog, and it
  // throws when none is open.
  const [dialog] = useDialogs.getState();
  act(() => answerDialog(dialog!, dialog!.buttons.at(-1)!));
  return dialog!.message;
};

beforeEach(async () => {
  // The state is itself an array, so it is replaced instead of merged.
  useDialogs.setState([], true);
  await startAnew();
});

test('a restriction names everything that is to rest from now on', async () => {
  server.answers['GET /consent/restriction'] = () => new Refusal(422);
  await renderInApp(<RestrictionCard {...work} />);
  screen.getByText('Could not check your restrictions');
  // Chosen blindly, it would lift those that hold.
  await press('Manage Processing Restrictions');
  expect(told()).toBe('Could not check your restrictions');
  // From here on the status can be loaded, and the next press tries again because none is held
  // yet.
  server.answers['GET /consent/restriction'] = () => ({
    is_restricted: true,
    restricted_purposes: ['sharing'],
  });
  await press('Manage Processing Restrictions');
  await tick('Marketing Communications');
  await press('Apply Restriction');
  // Dismisses the message about the applied restriction, so that the next told reads a new dialog.
  told();
  await press('Manage Processing Restrictions');
  // This unticks the box and leaves nothing selected, so applying brings up the question and no
  // second POST.
  await tick('Data Sharing with Other Users');
  await press('Apply Restriction');
  expect(told()).toBe('Select which processing purposes to restrict:');
  // Sharing was never ticked by hand: it came preselected from the status and is sent along with
  // marketing.
  expect(changes()).toEqual([
    ['POST /consent/restriction', { purposes: ['sharing', 'marketing'] }],
  ]);
});

test('an objection names what is new, its withdrawal what was unticked', async () => {
  // An objection counts when it has a date. Marketing and analytics do, profiling is null, hence
  // two active ones.
  server.answers['GET /consent/objection'] = () => ({
    objections: { marketing: '2026-01-10', profiling: null, analytics: '2026-01-10' },
    objection_reason: null,
  });
  await renderInApp(<ObjectionCard {...work} />);
  screen.getByText('2 active objections');
  await press('Manage Objections');
  // Nothing is newly ticked yet, so there is nothing to send. The withdrawal after it finds
  // nothing unticked either.
  await press('Object to Selected');
  expect(told()).toBe('You have already objected to all selected types');
  await press('Withdraw Objections');
  expect(told()).toBe('No objection selected to withdraw');
  await tick('Coach Data Sharing');
  await press('Object to Selected');
  told();
  await press('Manage Objections');
  // Analytics holds and starts out ticked, so this press unticks it. The withdrawal then names
  // analytics alone and leaves marketing in force.
  await tick('Analytics & Usage Tracking');
  await press('Withdraw Objections');
  expect(changes()).toEqual([
    ['POST /consent/objection', { types: ['coach_sharing'] }],
    ['DELETE /consent/objection', { types: ['analytics'] }],
  ]);
});

test('an objection that becomes known while the sheet is open is not withdrawn unseen', async () => {
  // A placeholder until the request arrives; after that it resolves the pending answer, so the
  // test decides when the status becomes known.
  let answer = (_status: object) => {};
  server.answers['GET /consent/objection'] = () =>
    new Promise<object>((resolve) => {
      answer = resolve;
    });
  await renderInApp(<ObjectionCard {...work} />);
  await press('Manage Objections');
  await act(async () => answer({ objections: { marketing: '2026-01-10' } }));
  await screen.findByText('1 active objection');
  // Marketing now holds but was unknown when the sheet opened. Its empty box must not count as
  // unticked by the user, so no DELETE may follow.
  await press('Withdraw Objections');
  expect(told()).toBe('No objection selected to withdraw');
  expect(changes()).toEqual([]);
});
