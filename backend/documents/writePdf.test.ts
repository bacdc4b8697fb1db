/** @jest-environment node */
import fs from 'node:fs';
import { readPdf } from '../testing/readPdf';
import { writePdf } from './writePdf';

test('a long document reads its fonts once', async () => {
  const read = jest.spyOn(fs, 'readFileSync');
  await writePdf('Camp', '12 Jan 2026', (pdf) => {
    for (let shooting = 0; shooting < 20; shooting++) {
      pdf.font('bold').text('10:00').font('regular').text('4/5');
    }
  });
  const files = read.mock.calls.map(([file]) => String(file));
  expect(files.filter((file) => file.endsWith('.ttf'))).toHaveLength(2);
});

test('an emoji that the font lacks leaves no empty box', async () => {
  const written = ['🏔 Camp → Livigno 🧑‍🤝‍🧑', '❄ Sprint ≥ 10 km', '🇨🇿 Ski 👍🏽 tour'];
  const pdf = await writePdf(written[0]!, written[1]!, (each) => void each.text(written[2]!));
  expect(readPdf(pdf)).toEqual(['Camp → Livigno ❄ Sprint ≥ 10 km Ski tour']);
});
