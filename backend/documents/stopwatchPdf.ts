import type { StopwatchExport } from '@/features/tools/stopwatch/model/stopwatchExport';
import type { Language } from '@/i18n/languages';
import { writeLapDuration } from '@/shared/writeDuration';
import { documentTexts } from './documentTexts';
import { writeTable } from './pdfTable';
import { margin, writePdf } from './writePdf';

export function stopwatchPdf(session: StopwatchExport, language: Language): Promise<Buffer> {
  const { stopwatch: texts } = documentTexts[language];
  const time = (ms: number) => writeLapDuration(ms, language);
  const figures = [
    [texts.total, session.elapsed_ms],
    [texts.best, session.best_lap_ms],
    [texts.worst, session.worst_lap_ms],
    [texts.average, session.average_lap_ms],
  ] as const;
  const summary = figures.flatMap(([name, ms]) => (ms === null ? [] : `${name} ${time(ms)}`));
  const columns = [
    { x: margin, width: 40 },
    { x: margin + 50, width: 80 },
    { x: margin + 140, width: 80 },
    // A note has 200 signs.
    { x: margin + 230, width: 285, lines: 6 },
  ];
  const head = ['#', texts.lapTime, texts.total, texts.note];
  return writePdf(texts.diaryEntryTitle, summary.join(' · '), (pdf) =>
    writeTable(
      pdf,
      columns,
      head,
      session.laps.map((lap) => [
        String(lap.lap_number),
        time(lap.lap_time_ms),
        time(lap.total_time_ms),
        lap.note ?? '',
      ]),
    ),
  );
}
