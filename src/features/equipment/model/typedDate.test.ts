import { i18n } from '@/i18n';
import { dateForField, isUnreadableDate, normaliseDateInput } from './typedDate';

test.each([
  ['2026-8-4', '2026-08-04'],
  ['24.8.2026', '2026-08-24'],
  [' 24 . 8 - 2026 ', '2026-08-24'],
  ['29.2.2024', '2024-02-29'],
  ['29.2.2025', null],
  ['31.4.2026', null],
  ['2026-13-01', null],
  ['24.8.26', null],
  ['soon', null],
])('"%s" is the day %s', (typed, day) => {
  expect(normaliseDateInput(typed)).toBe(day);
  expect(isUnreadableDate(typed)).toBe(day === null);
});

test.each([
  ['en', '2026-08-04'],
  ['cs', '4. 8. 2026'],
  ['de', '4.8.2026'],
  ['pl', '4.08.2026'],
  ['fr', '04/08/2026'],
])('in %s a field shows a day as %s, and reads it again', async (language, shown) => {
  await i18n.changeLanguage(language);
  const text = dateForField('2026-08-04');
  expect(text.replace(/\s/g, ' ')).toBe(shown);
  expect(normaliseDateInput(text)).toBe('2026-08-04');
  expect(dateForField('in spring')).toBe('in spring');
});

test('nothing typed is no mistake', () => {
  expect([normaliseDateInput(' '), isUnreadableDate(' '), isUnreadableDate(null)]).toEqual([
    null,
    false,
    false,
  ]);
});
