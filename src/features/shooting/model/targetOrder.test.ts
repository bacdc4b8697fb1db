import {
  draftToOrder,
  emptyTargetOrderDraft,
  sanitizeTargetOrder,
  tapTargetOrder,
} from './targetOrder';

const tapAll = (...targets: number[]) =>
  targets.reduce((draft, target) => tapTargetOrder(draft, target - 1), emptyTargetOrderDraft());

test('five taps make an order, and a sixth starts over', () => {
  expect(draftToOrder(tapAll(3, 1, 5, 2))).toBeNull();
  expect(draftToOrder(tapAll(3, 1, 5, 2, 4))).toEqual([2, 4, 1, 5, 3]);
  expect(tapAll(3, 1, 5, 2, 4, 2)).toEqual([null, 1, null, null, null]);
});

test('a target that has its place keeps it, and beside the targets there is nothing', () => {
  expect(tapAll(3, 3, 0, 6, 1)).toEqual([2, null, 1, null, null]);
});

const order = [5, 4, 3, 2, 1];

test.each([
  { stored: { prone: order, standing: order }, read: { prone: order, standing: order } },
  { stored: { prone: order, standing: [1, 2, 3, 4, 4] }, read: { prone: order, standing: null } },
  { stored: { prone: [1, 2, 3, 4], standing: ['1', '2', '3', '4', '5'] }, read: null },
  { stored: { prone: [0, 1, 2, 3, 4], standing: [1, 1.5, 3, 4, 5] }, read: null },
  { stored: [order, order], read: null },
  { stored: 'prone', read: null },
  { stored: undefined, read: null },
])('the stored order $stored', ({ stored, read }) => {
  expect(sanitizeTargetOrder(stored)).toEqual(read);
});
