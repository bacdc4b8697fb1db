import {
  athleteDisplayName,
  buildOwnershipTransfers,
  countAthletesToBeDeleted,
  type Decisions,
  type DeletionPreview,
  type OwnershipTransfer,
  ownerDisplayName,
} from './deletionPreview';

const petr = { user_id: 7, name: 'Petr', email: 'petr@example.org' };
const iva = { user_id: 'iva', name: ' ', email: ' iva@example.org' };
const klara = { id: 'klara', firstname: ' ', lastname: 'Nováková ' };
const preview: DeletionPreview = {
  auto_transfer: [{ id: 'eva', firstname: 'Eva', new_owner: iva }],
  needs_selection: [
    { ...klara, shared_with: [petr, iva] },
    { id: 'jan', shared_with: [petr] },
  ],
  will_be_deleted: ['a', 'b', 'c'].map((id) => ({ id, is_guest: false })),
  total_athletes: 6,
};

test.each<{ decisions: Decisions; transfers: OwnershipTransfer[]; deleted: number }>([
  { decisions: {}, transfers: [], deleted: 5 },
  { decisions: { klara: '' }, transfers: [], deleted: 5 },
  {
    // The id goes back as the server gave it.
    decisions: { klara: '7' },
    transfers: [{ athlete_id: 'klara', new_owner_id: 7 }],
    deleted: 4,
  },
  // Somebody whom the preview no longer names.
  { decisions: { jan: 'iva' }, transfers: [], deleted: 5 },
])('decided $decisions: $deleted athletes go', ({ decisions, transfers, deleted }) => {
  expect(buildOwnershipTransfers(preview, decisions)).toEqual(transfers);
  expect(countAthletesToBeDeleted(preview, decisions)).toBe(deleted);
});

test('blank names are left out', () => {
  expect(athleteDisplayName(klara)).toBe('Nováková');
  expect([petr, iva].map(ownerDisplayName)).toEqual(['Petr', 'iva@example.org']);
});
