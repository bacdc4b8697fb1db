import {
  bandOcrLines,
  cleanWords,
  estimateSkewDegrees,
  median,
  type OcrLine,
  type OcrWord,
} from './ocrLines';
import { parseOcrLine } from './parseOcrLine';
import { type StartListRow, withPage } from './startList';

interface ReadLine {
  row: StartListRow;
  line: OcrLine;
}

/** What a recogniser read on one page, as entries from the top; the reference year as in `parseOcrLine`. */
export function assembleOcrRows(
  { words = [] }: { words?: readonly OcrWord[] },
  referenceYear: number,
): { rows: StartListRow[]; skewDegrees: number } {
  const cleaned = cleanWords(words);
  const skewDegrees = estimateSkewDegrees(cleaned);
  const read = bandOcrLines(cleaned, skewDegrees).flatMap((line) => {
    const row = parseOcrLine(line.text, referenceYear);
    return row ? [{ row, line }] : [];
  });
  releaseWavesReadAsBibs(read);
  return {
    rows: withPage(
      [],
      read.map(({ row }) => row),
    ),
    skewDegrees,
  };
}

/** Where the bib is missing, the wave beside it was taken for one: its column tells. */
export function releaseWavesReadAsBibs(read: readonly ReadLine[]): void {
  const withWave = read.filter(({ row, line }) => row.wave !== null && line.words.length > 1);
  if (withWave.length < 3) return;
  const bibColumn = median(withWave.map(({ line }) => line.words[0]!.xr));
  const waveColumn = median(withWave.map(({ line }) => line.words[1]!.xr));
  const height = median(read.flatMap(({ line }) => line.words.map(({ h }) => h)));
  if (waveColumn - bibColumn < height) return;
  for (const { row, line } of read) {
    if (row.wave !== null || row.bib?.length !== 1) continue;
    const { xr } = line.words[0]!;
    if (Math.abs(xr - waveColumn) >= Math.abs(xr - bibColumn)) continue;
    row.wave = row.bib;
    row.bib = null;
  }
}
