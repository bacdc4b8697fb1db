import { assembleOcrRows } from './assembleOcrRows';
import type { OcrWord } from './ocrLines';
import { type Baseline, straightenPage } from './straightenPage';

test('on a page photographed at an angle, lines that run apart are read whole', () => {
  // All lines meet in this point.
  const [farX, farY] = [-4000, 900];
  const place = (column: number, row: number) => {
    const x = 100 + column * 220;
    const atLeft = 100 + row * 34;
    return { x, y: farY + ((atLeft - farY) * (x - farX)) / -farX };
  };
  const lines = Array.from({ length: 40 }, (_, row) => {
    const texts = `${row + 1} NOVAK Eva 05 JW Club 10:00:${10 + row}`.split(' ');
    return texts.map((text, column) => ({ text, ...place(column, row), w: 0, h: 20 }));
  });
  const words: OcrWord[] = lines.flat();
  const baselines = lines.map((line): Baseline => {
    const [first, last] = [line[0]!, line[3]!];
    return [first.x, first.y + 20, last.x, last.y + 20];
  });
  const read = (page: OcrWord[]) => assembleOcrRows({ words: page }, 2026).rows.length;
  expect(read(words)).toBeLessThan(30);
  expect(read(straightenPage({ words, baselines }))).toBe(40);
});
