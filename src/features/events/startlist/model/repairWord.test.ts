import { repairWord } from './repairWord';

test.each([
  ['Iw', 'JW'],
  ['jw', 'JW'],
  ['05wi17', '05W17'],
  ['Wwi7', 'W17'],
  ['ym', 'YM'],
  ['™M', 'JM'],
  ['WIŚNIEWSKAAdéla', 'WIŚNIEWSKA Adéla'],
  ['Will', 'Will'],
  ['CZE', 'CZE'],
  ['10:00:30', '10:00:30'],
])('%s is read as %s', (read, meant) => expect(repairWord(read)).toBe(meant));
