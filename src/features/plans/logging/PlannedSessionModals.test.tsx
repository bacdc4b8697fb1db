import { NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, cleanup, fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { storage } from '@/data/storage/storage';
import { appStore, type StoreState } from '@/data/store/appStore';
import {
  makeAthlete,
  makeDiaryEntry,
  makePlanCompletion,
  makePlannedSession,
  makeTrainingPlan,
  makeTrainingWeek,
  makeUser,
} from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '@/ui/components/DialogHost';
import { ToastProvider } from '@/ui/components/ToastProvider';
import { type OpenedSession, PlannedSessionModals } from './PlannedSessionModals';

const user = makeUser();
const athlete = makeAthlete({ user_id: user.id, is_shared: false });
const session = makePlannedSession({
  title: 'Combo',
  planned_time: '07:00',
  intensity: 6,
  shooting_targets: { prone_count: 10, standing_count: 10 },
});
const plan = makeTrainingPlan({ weeks: [makeTrainingWeek({ plannedSessions: [session] })] });
const planned = {
  athlete_id: athlete.id,
  entry_date: '2026-01-10',
  activity_type: 'running' as const,
};
const morning = makeDiaryEntry({ ...planned, id: 'morning', title: 'Run', entry_time: '07:00' });
const evening = makeDiaryEntry({ ...planned, id: 'evening', title: 'Gym', entry_time: '18:00' });
const Stack = createNativeStackNavigator<{ Plan: undefined }>();
const createEntry = jest.fn();

function Opened({ first }: { first: OpenedSession }) {
  const [opened, setOpened] = useState<OpenedSession | null>(first);
  return (
    <PlannedSessionModals opened={opened} onChange={setOpened} onCreateDiaryEntry={createEntry} />
  );
}

async function open({ isLogging = true, editor = user, plans = { plan, session } } = {}) {
  appStore.setState({ user: editor, isOnline: false });
  await renderInApp(
    <ToastProvider>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Plan">
            {() => <Opened first={{ ...plans, isLogging }} />}
          </Stack.Screen>
        </Stack.Navigator>
      </NavigationContainer>
      <DialogHost />
    </ToastProvider>,
  );
}

/** On the device and on the screen. */
async function have(records: Partial<Pick<StoreState, 'diaryEntries' | 'planCompletions'>>) {
  const { diaryEntries = [], planCompletions = [] } = records;
  await storage.setDiaryEntries(diaryEntries);
  await storage.setPlanCompletions(planCompletions);
  appStore.setState({ diaryEntries, planCompletions });
}

beforeEach(async () => {
  await startAnew();
  await storage.setAthletes([athlete]);
  appStore.setState({ athletes: [athlete], trainingPlans: [plan] });
});

const press = (name: string | RegExp) =>
  act(async () => {
    fireEvent.click(screen.getAllByRole('button', { name }).at(-1)!);
  });
const fill = (label: string, value: string) =>
  fireEvent.change(screen.getByLabelText(label), { target: { value } });
const log = () => appStore.getState().getCompletionForSession(session.id);

test('a failed log keeps what was typed, and the next press records it once', async () => {
  await open();
  fill('Hits', '17');
  await screen.findByText('85% accuracy');
  jest.spyOn(storage, 'change').mockRejectedValueOnce(new Error('Disk full'));
  await press('Confirm');
  await screen.findByText('Failed to save completion. Please try again.');
  await press('OK');
  expect(log()).toBeNull();
  await act(async () => {
    const button = screen.getByRole('button', { name: 'Confirm' });
    fireEvent.click(button);
    fireEvent.click(button);
  });
  await screen.findByText('1 of 1 done this week');
  expect(screen.queryByText('How did it go?')).toBeNull();
  const figures = {
    ...{ status: 'completed', rpe: 6, shots_hit: 17, shots_total: 20 },
    // As planned.
    actual_duration_minutes: 90,
  };
  expect(await storage.getPlanCompletions()).toMatchObject([
    { ...figures, completed_date: '2026-01-10' },
  ]);
  expect(await storage.getDiaryEntries()).toMatchObject([{ title: 'Combo', duration_minutes: 90 }]);
});

test.each([
  { status: 'completed', isLinked: false },
  { status: 'skipped', isLinked: true },
] as const)(
  "the day's second session is linked to the entry of the first, which was $status: $isLinked",
  async ({ status, isLinked }) => {
    const link = { planned_session_id: 'other', diary_entry_id: morning.id };
    const other = makePlanCompletion({ ...link, status });
    await have({ diaryEntries: [morning], planCompletions: [other] });
    await open();
    await press('Confirm');
    await waitFor(() => expect(log()?.diary_entry_id).toBeTruthy());
    expect(log()!.diary_entry_id === morning.id).toBe(isLinked);
  },
);

test('a training counts once for whoever gets a changed plan in the evening and ticks it off again', async () => {
  const plannedSessions = [{ ...session, id: 'trained' }];
  const former = { id: 'former', status: 'archived' } as const;
  const weeks = [makeTrainingWeek({ plannedSessions })];
  appStore.setState({ trainingPlans: [makeTrainingPlan({ ...former, weeks }), plan] });
  const trained = { planned_session_id: 'trained', diary_entry_id: morning.id };
  await have({ diaryEntries: [morning], planCompletions: [makePlanCompletion(trained)] });
  await open();
  await press('Confirm');
  await waitFor(() => expect(log()).toMatchObject({ diary_entry_id: morning.id }));
  expect(await storage.getDiaryEntries()).toHaveLength(1);
});

test('a skipped session is linked to the entry of its day only once it is corrected', async () => {
  await have({ diaryEntries: [morning] });
  await open();
  await press('Skip');
  await press('Confirm');
  // It may tell of the day's other session.
  await waitFor(() => expect(log()).toMatchObject({ status: 'skipped', diary_entry_id: null }));
  cleanup();
  await open();
  fill('Notes (optional)', 'Tired');
  await press('Confirm');
  await waitFor(() => expect(log()).toMatchObject({ notes: 'Tired', diary_entry_id: null }));
  cleanup();
  await open();
  await press('Done');
  await press('Confirm');
  await waitFor(() => expect(log()).toMatchObject({ diary_entry_id: morning.id }));
});

test('a log is linked to an entry of the planned day, and can be taken back', async () => {
  await have({ diaryEntries: [morning, evening] });
  await open();
  await press('Diary entry, Run');
  await screen.findByText('Saturday, January 10');
  await press(/Gym/);
  await press('Confirm');
  await press('Confirm');
  await waitFor(() => expect(log()).toMatchObject({ diary_entry_id: 'evening' }));
  expect(await storage.getDiaryEntries()).toHaveLength(2);
});

test.each([
  { typed: '', minutes: 90 },
  { typed: '85', minutes: 85 },
])(
  'of two runs that day the second one counts, too, with its kilometres and $minutes minutes',
  async ({ typed, minutes }) => {
    const run = { ...session, title: 'Evening run', distance_km: 12 };
    const weeks = [makeTrainingWeek({ plannedSessions: [run] })];
    await have({ diaryEntries: [morning] });
    await open({ plans: { session: run, plan: { ...plan, weeks } } });
    await press('Diary entry, Run');
    await press(/^None/);
    await press('Confirm');
    fill('Actual Duration', typed);
    await press('Confirm');
    await waitFor(() => expect(log()).toMatchObject({ actual_distance_km: 12 }));
    expect(await storage.getDiaryEntries()).toMatchObject([
      { id: 'morning' },
      { title: 'Evening run', duration_minutes: minutes, distance_km: 12 },
    ]);
  },
);

test('minutes that somebody else has logged meanwhile are not replaced by the planned ones', async () => {
  await open();
  const arrived = { planned_session_id: session.id, actual_duration_minutes: 75 };
  await act(() => have({ planCompletions: [makePlanCompletion(arrived)] }));
  fill('Notes (optional)', 'Icy');
  await press('Confirm');
  await waitFor(() => expect(log()).toMatchObject({ notes: 'Icy', actual_duration_minutes: 75 }));
});

test('whoever writes the diary entry in full gets none made', async () => {
  await open();
  await press('Diary entry, A new one will be made');
  await press('Create New Entry');
  await waitFor(() => expect(createEntry).toHaveBeenCalledWith(athlete.id, '2026-01-10'));
  expect(log()).toMatchObject({ status: 'completed', diary_entry_id: null });
  expect(await storage.getDiaryEntries()).toEqual([]);
});

test('undone, a session is not logged', async () => {
  await have({ planCompletions: [makePlanCompletion({ planned_session_id: session.id })] });
  await open({ isLogging: false });
  await press('Edit what you logged');
  await press('Undo');
  await press('Undo');
  await screen.findByText('Back to not logged');
  expect(log()).toBeNull();
});

test('who may only look at the athlete reads the session and logs nothing', async () => {
  await open({ isLogging: false, editor: makeUser({ id: 'guest' }) });
  await screen.findByText('Endurance (LSD)');
  expect(screen.queryByRole('button', { name: 'Log this session' })).toBeNull();
});
