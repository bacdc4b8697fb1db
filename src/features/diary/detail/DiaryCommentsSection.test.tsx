import { act, fireEvent, screen } from '@testing-library/react';
import { appStore } from '@/data/store/appStore';
import { useDialogs } from '@/shared/dialogs';
import { makeDiaryEntry, makeUser } from '@/testing/factories';
import { Refusal, server, startAnew } from '@/testing/fakeServer';
import { renderInApp } from '@/testing/render';
import type { DiaryComment } from '../model/diaryComment';
import { DiaryCommentsSection } from './DiaryCommentsSection';

const reading = 'GET /diary-entries/entry/comments';
const posting = 'POST /diary-entries/entry/comments';
const reporting = 'POST /diary-entries/entry/comments/read';
const comment = (id: string): DiaryComment => ({ id, user_id: 'petr', body: `Comment ${id}` });

/** What the server holds. */
let thread: DiaryComment[];

beforeEach(async () => {
  await startAnew();
  thread = [comment('one')];
  server.answers[reading] = () => ({ data: thread });
  server.answers[posting] = () => {
    thread = [...thread, comment('two')];
    return { data: thread.at(-1) };
  };
  appStore.setState({ isOnline: true, user: makeUser() });
});

const section = (refreshKey = 0) => (
  <DiaryCommentsSection entryId="entry" entryUserId={null} refreshKey={refreshKey} />
);

const send = () =>
  act(async () => {
    const field = screen.getByPlaceholderText('Write a comment…');
    fireEvent.change(field, { target: { value: 'Comment two' } });
    fireEvent.click(screen.getByRole('button', { name: 'Send comment' }));
  });

test('a load that began before a comment was posted does not take it away', async () => {
  let answer = (_: object) => {};
  const before = { data: thread };
  server.answers[reading] = () =>
    server.heard(reading).length > 1
      ? { data: thread }
      : new Promise((resolve) => {
          answer = resolve;
        });
  await renderInApp(section());
  await send();
  await act(async () => answer(before));
  await screen.findByText('Comments (2)');
  screen.getByText('Comment two');
});

test('what others have written meanwhile appears with the own comment', async () => {
  await renderInApp(section());
  await screen.findByText('Comments (1)');
  thread = [...thread, comment('three')];
  await send();
  await screen.findByText('Comments (3)');
  screen.getByText('Comment three');
});

test('whoever writes below an entry that is out of sight by now reads so', async () => {
  server.answers[posting] = () => new Refusal(404);
  await renderInApp(section());
  await send();
  expect(useDialogs.getState()).toMatchObject([{ message: 'Diary entry not found' }]);
});

test('comments are reported as read once, and again after a failure', async () => {
  server.answers[reporting] = () => new Refusal(403);
  const { rerender } = await renderInApp(section());
  await screen.findByText('Comments (1)');
  delete server.answers[reporting];
  for (const refreshKey of [1, 2, 3]) await act(async () => rerender(section(refreshKey)));
  expect(server.heard(reading)).toHaveLength(4);
  expect(server.heard(reporting)).toHaveLength(2);
});

test('a failed load says so only while nothing is shown', async () => {
  server.answers[reading] = () => new Refusal(403);
  const { rerender } = await renderInApp(section());
  await screen.findByText('Could not load comments');
  server.answers[reading] = () => ({ data: thread });
  await act(async () => fireEvent.click(screen.getByRole('button', { name: 'Retry' })));
  await screen.findByText('Comment one');
  server.answers[reading] = () => new Refusal(403);
  await act(async () => rerender(section(1)));
  screen.getByText('Comment one');
  expect(screen.queryByText('Could not load comments')).toBeNull();
});

test('an entry that the server does not have yet is not asked about', async () => {
  const entry = makeDiaryEntry({ id: 'entry', is_dirty: true, synced_at: null });
  appStore.setState({ diaryEntries: [entry] });
  await renderInApp(section());
  expect(server.heard(reading)).toHaveLength(0);
  await act(async () => {
    appStore.getState().updateDiaryEntry('entry', { is_dirty: false, revision: 1 });
  });
  screen.getByText('Comments (1)');
});
