import { makeDiaryActivity, makeDiaryEntry } from '@/testing/factories';
import { matchedText } from './matchedText';

const entry = makeDiaryEntry({
  title: 'Morning run',
  content: `${'x'.repeat(98)} Hill sprints`,
  to_improve: 'Zu große Müdigkeit',
  goals: 'Stay calm on the hill',
  activities: [makeDiaryActivity({ notes: null, custom_activity_name: 'Yoga' })],
});

test.each([
  { query: 'RUN', matched: null },
  { query: 'calm', matched: ['Stay ', 'calm', ' on the hill'] },
  { query: ' gross ', matched: ['Zu ', 'groß', 'e Müdigkeit'] },
  { query: 'mudig', matched: ['Zu große ', 'Müdig', 'keit'] },
  { query: 'yog', matched: ['', 'Yog', 'a'] },
  { query: 'sprint', matched: [`${'x'.repeat(98)} H`, '', ''] },
])('$query is shown where it was found', ({ query, matched }) => {
  expect(matchedText(entry, query)).toEqual(matched);
});
