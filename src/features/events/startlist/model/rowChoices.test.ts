import type { StartListMatch } from './matchStartList';
import { choiceOf, claimsOf, withChoice } from './rowChoices';

const match = (more: Partial<StartListMatch>): StartListMatch => ({
  status: 'likely',
  athlete_ids: ['eva'],
  score: 2,
  fuzzy: false,
  doubts: [],
  ...more,
});

const unsure = match({ status: 'ambiguous', athlete_ids: ['eva', 'ida'] });

test.each([
  { row: match({ status: 'exact' }), choice: { isSelected: true, athleteId: 'eva' } },
  { row: match({}), choice: { isSelected: true, athleteId: 'eva' } },
  { row: match({ fuzzy: true }), choice: { isSelected: false, athleteId: 'eva' } },
  { row: match({ doubts: ['year'] }), choice: { isSelected: false, athleteId: 'eva' } },
  { row: unsure, choice: { isSelected: false, athleteId: null } },
])(
  'a match that is $row.status, fuzzy: $row.fuzzy, doubts: $row.doubts, begins as $choice',
  ({ row, choice }) => {
    expect(choiceOf(row, 0, new Map())).toEqual(choice);
  },
);

test('a choice holds until the row matches others', () => {
  const ida = { isSelected: true, athleteId: 'ida' };
  const choices = withChoice(new Map(), unsure, 1, ida);
  expect(choiceOf(unsure, 1, choices)).toMatchObject(ida);
  expect(claimsOf([match({}), unsure], choices)).toEqual(
    new Map(Object.entries({ eva: 0, ida: 1 })),
  );
  const other = match({ status: 'ambiguous', athlete_ids: ['eva'] });
  expect(choiceOf(other, 1, choices)).toEqual({ isSelected: false, athleteId: null });
});
