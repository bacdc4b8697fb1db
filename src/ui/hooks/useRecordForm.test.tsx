import { createNavigationContainerRef, NavigationContainer } from '@react-navigation/native';
import { createNativeStackNavigator } from '@react-navigation/native-stack';
import { act, fireEvent, screen, waitFor } from '@testing-library/react';
import { useState } from 'react';
import { Text } from 'react-native';
import { rowsBy } from '@/data/rows';
import { writeEdit, writeRows } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import type { DiaryActivity } from '@/features/diary/model/diaryActivity';
import { playHaptic } from '@/platform/haptics';
import { useDialogs } from '@/shared/dialogs';
import { generateId } from '@/shared/ids';
import { makeAthlete, makeDiaryActivity, makeDiaryEntry, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import { DialogHost } from '../components/DialogHost';
import { FormField } from '../components/FormField';
import { FormModal } from '../components/FormModal';
import { FormScreen } from '../components/FormScreen';
import { useRecordForm } from './useRecordForm';

jest.mock('@/platform/haptics');

type Routes = { Diary: undefined; Entry: { id?: string } };
const Stack = createNativeStackNavigator<Routes>();

const klara = makeAthlete();
const entry = makeDiaryEntry({ mood: 4, revision: 5 });
const skiing = makeDiaryActivity({ revision: 6 });
const running = makeDiaryActivity({ id: 'running', activity_type: 'running', revision: 7 });

/** A diary entry as its form would have it, with rows of its own. */
function EntryForm({ route }: { route: { params: { id?: string } } }) {
  const form = useRecordForm({
    collection: 'diaryEntries',
    id: route.params.id,
    fieldsOf: (shown) => ({
      title: shown?.title ?? '',
      content: shown?.content ?? '',
      activities: rowsBy(appStore.getState().diaryActivities, 'diary_entry_id', shown?.id),
    }),
    valuesOf: ({ title, content }) => ({ title: title.trim(), content: content || null }),
    problemIn: ({ title }) => !title && 'A title, please',
    withNewIds: (fields) => ({
      ...fields,
      activities: fields.activities.map((activity) => ({ ...activity, id: generateId() })),
    }),
    save: (edit, fields, before) =>
      storage.change(async (draft) => {
        const { id, userId: user_id } = edit;
        await writeEdit(draft, 'diaryEntries', edit, {
          user_id,
          athlete_id: klara.id,
          entry_date: '2026-01-10',
          entry_type: 'training',
          visibility: 'coach',
        });
        const link = { diary_entry_id: id };
        await writeRows(draft, 'diaryActivities', link, fields.activities, before?.activities);
      }),
  });
  const { activities } = form.fields;
  const press = (name: string, next: DiaryActivity[]) => (
    <Text role="button" onPress={() => form.change({ activities: next })}>
      {name}
    </Text>
  );
  return (
    <FormScreen title="Entry" form={form}>
      <FormField label="Title" {...form.text('title')} />
      <FormField label="Content" {...form.text('content')} />
      {press('Remove the first', activities.slice(1))}
      {press(
        'Harder',
        activities.map((activity) => ({ ...activity, intensity: 9 })),
      )}
    </FormScreen>
  );
}

beforeEach(async () => {
  await startAnew();
  useDialogs.setState([], true);
});
afterEach(() => jest.restoreAllMocks());

/** A form in a dialog, as it lies on a screen. */
function TeamDialog() {
  const [isOpen, setIsOpen] = useState(true);
  return isOpen ? <TeamForm onClose={() => setIsOpen(false)} /> : <Text>Closed</Text>;
}

function TeamForm({ onClose }: { onClose: () => void }) {
  const form = useRecordForm({
    collection: 'teams',
    onClose,
    fieldsOf: (team) => ({ name: team?.name ?? '' }),
    valuesOf: ({ name }) => ({ name }),
    save: (edit) => storage.change((draft) => writeEdit(draft, 'teams', edit, {})),
  });
  return (
    <FormModal visible title="Team" onClose={form.close} onSave={form.save}>
      <FormField label="Name" {...form.text('name')} />
    </FormModal>
  );
}

/** As a sync does it. */
const receive = (records: {
  athletes?: (typeof klara)[];
  diaryEntries?: (typeof entry)[];
  diaryActivities?: DiaryActivity[];
}) =>
  act(async () => {
    if (records.athletes) await storage.setAthletes(records.athletes);
    if (records.diaryEntries) await storage.setDiaryEntries(records.diaryEntries);
    if (records.diaryActivities) await storage.setDiaryActivities(records.diaryActivities);
  });

async function openForm(id?: string, shown = entry) {
  appStore.setState({ areRecordsLoaded: true, user: makeUser() });
  await receive({
    athletes: [klara],
    diaryEntries: [shown],
    diaryActivities: [skiing, running],
  });
  const navigation = createNavigationContainerRef<Routes>();
  await renderInApp(
    <>
      <NavigationContainer ref={navigation}>
        <Stack.Navigator screenOptions={{ headerShown: false }}>
          <Stack.Screen name="Diary">{() => <Text>Diary</Text>}</Stack.Screen>
          <Stack.Screen name="Entry" component={EntryForm} />
        </Stack.Navigator>
      </NavigationContainer>
      <DialogHost />
    </>,
  );
  act(() => navigation.navigate('Entry', { id }));
  const isOpen = () => navigation.getCurrentRoute()?.name === 'Entry';
  return { isOpen, seeClosed: () => waitFor(() => expect(isOpen()).toBe(false)) };
}

const field = (label: string) => screen.getByLabelText<HTMLInputElement>(label);
const type = (label: string, value: string) =>
  fireEvent.change(field(label), { target: { value } });
const press = (name: string) =>
  act(async () => {
    fireEvent.click(screen.getByRole('button', { name }));
  });

test('copies that a sync brings leave the open form alone, and the save leaves them alone', async () => {
  const form = await openForm(entry.id);
  type('Content', 'Good snow');
  for (const title of ['From the phone', 'From the tablet']) {
    await receive({ diaryEntries: [{ ...entry, title, mood: 1, revision: 8 }] });
    expect([field('Title').value, field('Content').value]).toEqual([entry.title, 'Good snow']);
  }
  await press('Save');
  await form.seeClosed();
  expect(await storage.getDiaryEntries()).toMatchObject([
    { title: 'From the tablet', content: 'Good snow', mood: 1, revision: 8, is_dirty: true },
  ]);
});

test('a field that another device changed meanwhile is saved with the state that was seen', async () => {
  const form = await openForm(entry.id);
  type('Title', 'Mine');
  await receive({ diaryEntries: [{ ...entry, title: 'Theirs', revision: 8 }] });
  await press('Save');
  await form.seeClosed();
  // So the server sees two edits of one field, and has the user asked.
  expect(await storage.getDiaryEntries()).toMatchObject([{ title: 'Mine', revision: 5 }]);
});

test("of the record's own rows only what the user did to them is written", async () => {
  const form = await openForm(entry.id);
  await press('Remove the first');
  await press('Harder');
  const added = makeDiaryActivity({ id: 'added', revision: 9 });
  await receive({ diaryActivities: [skiing, { ...running, distance_km: 7 }, added] });
  await press('Save');
  await form.seeClosed();
  expect(await storage.getDiaryActivities()).toEqual([
    expect.objectContaining({ id: 'running', intensity: 9, distance_km: 7 }),
    added,
  ]);
  const queued = await storage.getPendingChanges();
  expect(queued.map(({ type, action, id }) => [type, action, id])).toEqual([
    ['diary_activity', 'update', 'running'],
    ['diary_activity', 'delete', skiing.id],
  ]);
});

test("the user's own record, deleted elsewhere, is saved anew with all that belongs to it", async () => {
  const form = await openForm(entry.id);
  type('Title', 'Still here');
  await receive({ diaryEntries: [], diaryActivities: [] });
  expect(field('Title').value).toBe('Still here');
  jest.spyOn(storage, 'change').mockRejectedValueOnce(new Error('Disk full'));
  await press('Save');
  await press('OK');
  await press('Save');
  await form.seeClosed();
  const [saved, ...others] = await storage.getDiaryEntries();
  expect(others).toEqual([]);
  expect(saved).toMatchObject({ title: 'Still here', mood: 4, athlete_id: klara.id });
  expect(saved!.id).not.toBe(entry.id);
  expect(saved!.revision).toBeUndefined();
  const activities = await storage.getDiaryActivities();
  expect(activities.map(({ diary_entry_id }) => diary_entry_id)).toEqual([saved!.id, saved!.id]);
  expect(activities.map(({ id }) => id)).not.toContain(skiing.id);
});

test.each([
  { whose: "another's", shown: { ...entry, user_id: 'other' }, athletes: [klara] },
  { whose: 'an athlete who is gone', shown: entry, athletes: [] },
])('a record of $whose stays deleted, and what was typed stays', async ({ shown, athletes }) => {
  const form = await openForm(entry.id, shown);
  type('Title', 'Still here');
  await receive({ athletes, diaryEntries: [], diaryActivities: [] });
  await press('Save');
  await press('OK');
  expect([form.isOpen(), field('Title').value]).toEqual([true, 'Still here']);
  expect(await storage.getPendingChanges()).toEqual([]);
});

test('neither a second tap nor a second attempt makes a second record', async () => {
  jest.mocked(playHaptic).mockClear();
  await openForm();
  await press('Save');
  await screen.findByText('A title, please');
  await press('OK');
  type('Title', 'New');
  jest.spyOn(storage, 'change').mockRejectedValueOnce(new Error('Disk full'));
  await press('Save');
  await screen.findByText('Failed to save');
  await press('OK');
  expect(field('Title').value).toBe('New');
  const button = screen.getByRole('button', { name: 'Save' });
  await act(async () => {
    fireEvent.click(button);
    fireEvent.click(button);
  });
  await waitFor(async () => expect(await storage.getDiaryEntries()).toHaveLength(2));
  expect(await storage.getPendingChanges()).toHaveLength(1);
  // What was refused, what failed and what went well is also felt.
  const felt = jest.mocked(playHaptic).mock.calls.flat();
  expect(felt).toEqual(['effectDoubleClick', 'effectHeavyClick', 'effectClick']);
});

test('a dialog asks before it drops what was typed, and closes once that is saved', async () => {
  appStore.setState({ areRecordsLoaded: true, user: makeUser() });
  await renderInApp(
    <>
      <NavigationContainer>
        <Stack.Navigator>
          <Stack.Screen name="Diary" component={TeamDialog} />
        </Stack.Navigator>
      </NavigationContainer>
      <DialogHost />
    </>,
  );
  type('Name', 'Juniors');
  await press('Close');
  await press('Stay');
  expect(field('Name').value).toBe('Juniors');
  await press('Save');
  await screen.findByText('Closed');
  expect(await storage.getTeams()).toMatchObject([{ name: 'Juniors' }]);
});
