import { NavigationContainer } from '@react-navigation/native';
import { act, screen } from '@testing-library/react';
import { storage } from '@/data/storage/storage';
import { appStore } from '@/data/store/appStore';
import { makeAthlete, makeDiaryEntry, makeUser } from '@/testing/factories';
import { startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import type { DiaryEntry } from '../model/diaryEntry';
import { DiaryFeed } from './DiaryFeed';

const drawn: string[] = [];
jest.mock('./EntryFigures', () => ({
  EntryFigures: ({ entry }: { entry: DiaryEntry }) => {
    drawn.push(entry.id);
    return null;
  },
}));
// At rest, rows are drawn once more, whenever that may be.
jest.mock('@/ui/swipe/useRested', () => ({
  delayRest: () => {},
  useRested: () => ({ isRested: false, presses: {} }),
}));
jest.mock('../loadEntries', () => ({ loadEntries: async () => {} }));

beforeEach(startAnew);

test('a changed entry redraws its own row alone', async () => {
  const athlete = makeAthlete();
  appStore.setState({ user: makeUser(), athletes: [athlete], areRecordsLoaded: true });
  for (const id of ['one', 'two', 'three']) {
    await storage.addDiaryEntry(makeDiaryEntry({ id, title: id }));
  }
  await renderInApp(
    <NavigationContainer>
      <DiaryFeed athleteId={athlete.id} entryType={null} onEntryTypeChange={() => {}} />
    </NavigationContainer>,
  );
  await screen.findByText('three');
  drawn.length = 0;
  await act(() => storage.updateDiaryEntry('two', { title: 'changed' }));
  screen.getByText('changed');
  expect(drawn).toEqual(['two']);
});
