import { nextCopyName, splitCopyName } from './copyNames';

const suffixes = {
  bare: '(copy)',
  numbered: '(copy COPYIDX)',
  known: ['(copy)', '(copy COPYIDX)', '(kopie)', '(kopie COPYIDX)'],
};

test.each([
  { name: 'Base (copy) (copy 2)', base: 'Base', index: 2 },
  { name: 'Základ (kopie)', base: 'Základ', index: 1 },
  { name: 'BASE(Copy)', base: 'BASE', index: 1 },
  { name: 'Base (copy 12345)', base: 'Base (copy 12345)', index: null },
  { name: '(copy)', base: '(copy)', index: 1 },
  { name: ' ', base: '', index: null },
])('$name is copy $index of $base', ({ name, base, index }) => {
  expect(splitCopyName(name, suffixes)).toEqual({ base, index });
});

test.each([
  { name: 'Base', others: [], copy: 'Base (copy)' },
  { name: 'Base', others: ['base (Copy)'], copy: 'Base (copy 2)' },
  { name: 'Base (copy)', others: ['Base'], copy: 'Base (copy 2)' },
  { name: 'Base', others: ['Base (copy 3)'], copy: 'Base (copy)' },
  { name: 'Základ (kopie)', others: [], copy: 'Základ (copy 2)' },
  { name: 'Base (copy 0)', others: [], copy: 'Base (copy)' },
  { name: '(copy)', others: [], copy: '(copy) (copy 2)' },
  { name: 'Base 1', others: ['Base 2'], copy: 'Base 1 (copy)' },
  { name: '  ', others: [], copy: '' },
  { name: 'x'.repeat(300), others: [], copy: `${'x'.repeat(248)} (copy)` },
])('a copy of $name beside $others is $copy', ({ name, others, copy }) => {
  expect(nextCopyName(name, [name, ...others], suffixes)).toBe(copy);
});
