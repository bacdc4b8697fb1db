import { writeNumber, writePercent } from './writeNumber';

test.each([
  { language: 'en', written: ['1,250', '-0.5', '1,234,567.50', '85%'] },
  { language: 'cs', written: ['1 250', '-0,5', '1 234 567,50', '85 %'] },
  { language: 'de', written: ['1.250', '-0,5', '1.234.567,50', '85 %'] },
  { language: 'pl', written: ['1250', '-0,5', '1 234 567,50', '85%'] },
  { language: 'fr', written: ['1 250', '-0,5', '1 234 567,50', '85 %'] },
])('$language writes $written', ({ language, written }) => {
  const texts = [
    writeNumber(1250, language),
    writeNumber(-0.5, language),
    writeNumber(1234567.5, language, 2),
    writePercent(85, language),
  ];
  // The blanks keep a number on one line.
  expect(texts.join()).not.toContain(' ');
  expect(texts.map((text) => text.replace(/\s/g, ' '))).toEqual(written);
});
