import { writeNumber, writePercent, writeQuantity } from './writeNumber';

test.each([
  { language: 'en', written: ['1,250', '-0.5', '1,234,567.50', '85%', '7.5h'] },
  { language: 'cs', written: ['1 250', '-0,5', '1 234 567,50', '85 %', '7,5 h'] },
  { language: 'de', written: ['1.250', '-0,5', '1.234.567,50', '85 %', '7,5 h'] },
  { language: 'pl', written: ['1250', '-0,5', '1 234 567,50', '85%', '7,5 h'] },
  { language: 'fr', written: ['1 250', '-0,5', '1 234 567,50', '85 %', '7,5 h'] },
])('$language writes $written', ({ language, written }) => {
  const texts = [
    writeNumber(1250, language),
    writeNumber(-0.5, language),
    writeNumber(1234567.5, language, 2),
    writePercent(85, language),
    writeQuantity(7.5, 'h', language),
  ];
  // The blanks keep a number on one line.
  expect(texts.join()).not.toContain(' ');
  expect(texts.map((text) => text.replace(/\s/g, ' '))).toEqual(written);
});

test.each([
  { value: 4.1 + 8.25, decimals: 1, written: '12.4' },
  { value: 1.005, decimals: 2, written: '1.01' },
  { value: -72.25, decimals: 1, written: '-72.3' },
  { value: 12.349, decimals: 1, written: '12.3' },
])('$value is written as $written', ({ value, decimals, written }) => {
  expect(writeNumber(value, 'en', decimals)).toBe(written);
});
