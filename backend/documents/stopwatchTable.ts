import writeExcelFile from 'write-excel-file/node';
import type { StopwatchExport } from '@/features/tools/stopwatch/model/stopwatchExport';
import type { Language } from '@/i18n/languages';
import { documentTexts } from './documentTexts';
import { writeCsv } from './writeCsv';

/** A time that spreadsheets can reckon with. */
type Cell = string | number | { ms: number } | null;

/** The laps, and below them the figures of all. */
function tableOf(session: StopwatchExport, language: Language): { head: string[]; rows: Cell[][] } {
  const { stopwatch: texts } = documentTexts[language];
  const time = (ms: number | null) => (ms === null ? null : { ms });
  return {
    head: ['#', texts.lapTime, texts.total, texts.note],
    rows: [
      ...session.laps.map(({ lap_number, lap_time_ms, total_time_ms, note }) => [
        lap_number,
        time(lap_time_ms),
        time(total_time_ms),
        note,
      ]),
      [],
      [texts.total, time(session.elapsed_ms)],
      [texts.best, time(session.best_lap_ms)],
      [texts.worst, time(session.worst_lap_ms)],
      [texts.average, time(session.average_lap_ms)],
    ],
  };
}

/** Its times are seconds: what a spreadsheet takes for a time of day differs by country. */
export function stopwatchCsv(session: StopwatchExport, language: Language): string {
  const { head, rows } = tableOf(session, language);
  const [number, lap, total, note] = head;
  const cells = rows.map((row) =>
    row.map((cell) => (cell && typeof cell === 'object' ? cell.ms / 1000 : cell)),
  );
  return writeCsv([[number, `${lap} (s)`, `${total} (s)`, note], ...cells], language);
}

const DAY_MS = 86_400_000;
/** What no spreadsheet can read, and one such sign makes the whole file damaged. */
const unreadable = /[^\t\n\r\u0020-\ud7ff\ue000-\ufffd\u{10000}-\u{10ffff}]/gu;

export function stopwatchXlsx(session: StopwatchExport, language: Language): Promise<Buffer> {
  const { head, rows } = tableOf(session, language);
  const cells = rows.map((row) =>
    row.map((cell) => {
      if (cell === null) return null;
      if (typeof cell === 'number') return { value: cell, type: Number };
      if (typeof cell === 'object') {
        return { value: cell.ms / DAY_MS, type: Number, format: '[h]:mm:ss.0' };
      }
      return { value: cell.replace(unreadable, ''), type: String, wrap: true };
    }),
  );
  const bold = head.map((value) => ({ value, fontWeight: 'bold' as const }));
  const columns = [{ width: 14 }, { width: 14 }, { width: 14 }, { width: 60 }];
  return writeExcelFile([bold, ...cells], { columns }).toBuffer();
}
