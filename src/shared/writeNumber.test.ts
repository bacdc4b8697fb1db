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
