import { assembleOcrRows } from './assembleOcrRows';
import { straightenPage } from './lineSlopes';

const texts = Array.from({ length: 40 }, (_, row) =>
  `${row + 1} NOVAK Eva 05 JW Club 10:00:${10 + row}`.split(' '),
);

test.each([
  { page: 'turned', farX: 1e9, turn: 0.12 },
  { page: 'seen from the left', farX: -12_000, turn: 0 },
  { page: 'seen from the right and turned', farX: 14_000, turn: -0.08 },
])('a page $page is read whole, with each time in its own row', ({ farX, turn }) => {
  const words = texts.flatMap((line, row) =>
    line.map((text, column) => {
      const [x, atLeft] = [100 + column * 220, 200 + row * 34];
      // All lines meet in one point far outside.
      const y = atLeft + ((900 - atLeft) * x) / farX + turn * x;
      return { text, x, y, w: 80, h: 20 };
    }),
  );
  // Of a line on the paper's edge, or of a shadow.
  const stray = [300, 900, 1400].map((x) => ({ text: 'ee', x, y: 1800 + x / 2, w: 30, h: 40 }));
  const { rows } = assembleOcrRows({ words: straightenPage([...words, ...stray]) }, 2026);
  const times = rows.map(({ bib, start_time }) => `${bib} ${start_time}`);
  expect(times).toEqual(texts.map((line) => `${line[0]} ${line[6]}`));
});
