import { AthleteFormSchema, AthleteLinkSchema, validateArray } from './athleteSchemas';
import { formatHeight, formatWeight } from './bodyMeasures';
import { linkPlatform } from './linkPlatform';

const typed = { firstname: 'Klára', lastname: 'Nováková', gender: null };

test.each([
  ['72.5', 72.5],
  ['72,5', 72.5],
  [' 72.5kg', 72.5],
  ['1e3', null],
  ['abc', null],
  ['Infinity', null],
  ['0', null],
  ['-3', null],
  ['', null],
  [undefined, null],
])('a weight typed as %p is stored as %p', (weight, stored) => {
  expect(AthleteFormSchema.parse({ ...typed, weight }).weight).toBe(stored);
});

test('the first missing name is told first, and an empty size is none', () => {
  const { error } = AthleteFormSchema.safeParse({ ...typed, firstname: '', lastname: '' });
  expect(error?.issues[0]?.message).toBe('Firstname is required');
  const sizes = AthleteFormSchema.parse({ ...typed, tshirt_size: '', trousers_size: ' M' });
  expect(sizes).toMatchObject({ tshirt_size: null, trousers_size: ' M' });
});

test('invalid items are left out, the others keep their order', () => {
  const links = ['https://a.example', 'no address', 'https://b.example'];
  const items = links.map((url) => ({ url, platform: null }));
  expect(validateArray(AthleteLinkSchema, items, 'link')).toEqual([items[0], items[2]]);
});

test.each([
  ['https://www.instagram.com/klara', 'instagram'],
  ['M.FACEBOOK.com/klara', 'facebook'],
  ['https://x.com/klara', 'twitter'],
  ['youtu.be/1', 'youtube'],
  ['https://netflix.com', null],
  ['https://x.community', null],
  ['https://my-x.com', null],
  ['', null],
])('the link %p belongs to %p', (url, platform) => {
  expect(linkPlatform(url)).toBe(platform);
});

test('measures have one decimal place at most', () => {
  expect([72.96, 72.25, 0, null, Number.NaN, '70'].map(formatWeight)).toEqual([
    '73 kg',
    '72.3 kg',
    '0 kg',
    null,
    null,
    null,
  ]);
  expect(formatHeight(181.04)).toBe('181 cm');
});
