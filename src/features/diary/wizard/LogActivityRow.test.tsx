import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { storeDraft, waitingEntries } from '@/data/drafts';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeUser } from '@/testing/factories';
import { InScreen } from '@/testing/InScreen';
import { renderInApp } from '@/testing/render';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { entryWizard, startWizard } from '../model/entryWizard';
import { LogActivityRow } from './LogActivityRow';

const user = makeUser();
const athlete = makeAthlete({ user_id: user.id, is_shared: false });

test.each([
  { day: '2026-01-10', heading: 'Enter the details', waitsOn: '2026-01-10' },
  { day: '2026-01-08', heading: 'What did you do?', waitsOn: '2026-01-08' },
])('with a half-written entry of $day a new one begins at "$heading"', async (given) => {
  const { day, heading, waitsOn } = given;
  const now = new Date(2026, 0, 10, 18);
  jest.useFakeTimers({ now, advanceTimers: true });
  appStore.setState({ user, athletes: [athlete] });
  const begun = startWizard({ asksForConditions: false, asksForKilometres: false }, now);
  const chosen = entryWizard(begun, { type: 'answer', changes: { entryDate: day } });
  const run = entryWizard(chosen, { type: 'pickType', activityType: 'running' });
  const place = { form: 'wizard', athleteId: athlete.id } as const;
  const draft = entryWizard(run, { type: 'enter', changes: { durationMinutes: 45 } });
  await storeDraft({ ...place, date: '2026-01-10' }, draft);
  await renderInApp(
    <InScreen>
      <ToastProvider>
        <LogActivityRow athleteId={athlete.id} openForm={jest.fn()} openEntry={jest.fn()} />
      </ToastProvider>
    </InScreen>,
  );
  await act(async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Log Activity' }));
  });
  await screen.findByText(heading);
  await waitFor(async () => expect(await waitingEntries()).toMatchObject([{ date: waitsOn, day }]));
  expect(screen.queryByText(heading)).not.toBeNull();
  jest.useRealTimers();
});

test.each([
  { what: 'nothing in it', entersBefore: false, day: '2026-01-11' },
  { what: 'an hour of running in it', entersBefore: true, day: '2026-01-10' },
])('found open the next day with $what, the wizard is of $day', async ({ entersBefore, day }) => {
  jest.useFakeTimers({ now: new Date(2026, 0, 10, 23), advanceTimers: true });
  appStore.setState({ user, athletes: [athlete] });
  const hidden = jest.spyOn(document, 'hidden', 'get').mockReturnValue(false);
  const turnPhone = (isOn: boolean) =>
    act(async () => {
      hidden.mockReturnValue(!isOn);
      document.dispatchEvent(new Event('visibilitychange'));
    });
  const press = (name: string) =>
    act(async () => {
      fireEvent.click(screen.getByRole('button', { name }));
    });
  await renderInApp(
    <InScreen>
      <ToastProvider>
        <LogActivityRow athleteId={athlete.id} openForm={jest.fn()} openEntry={jest.fn()} />
      </ToastProvider>
    </InScreen>,
  );
  await press('Log Activity');
  await screen.findByText('What did you do?');
  await press('Running');
  if (entersBefore) await press('1h');
  await turnPhone(false);
  jest.setSystemTime(new Date(2026, 0, 11, 17));
  await turnPhone(true);
  if (!entersBefore) await press('1h');
  await turnPhone(false);
  await waitFor(async () => expect(await waitingEntries()).toMatchObject([{ day }]));
  hidden.mockRestore();
  jest.useRealTimers();
});

test('who prefers the full form comes to it at once', async () => {
  appStore.setState({ user: { ...user, diary_default_form: 'full' }, athletes: [athlete] });
  const openForm = jest.fn();
  await renderInApp(
    <ToastProvider>
      <LogActivityRow athleteId={athlete.id} openForm={openForm} openEntry={jest.fn()} />
    </ToastProvider>,
  );
  await act(async () => {
    fireEvent.click(screen.getByRole('button', { name: 'Log Activity' }));
  });
  expect(openForm).toHaveBeenCalledWith({ athleteId: athlete.id });
});
