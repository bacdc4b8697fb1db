import type { Event } from '@/features/events/model/event';
import { sessionTotals } from '@/features/shooting/model/dryFireBoard';
import type { Language } from '@/i18n/languages';
import type { ShootingStatsExport } from '@/server/documents/exportShootingStatsPdf';
import { rounded } from '@/shared/rounded';
import { writeNumber, writePercent } from '@/shared/writeNumber';
import { formatDay } from './documentDays';
import { documentTexts } from './documentTexts';
import { type Column, writeTable } from './pdfTable';
import type { SessionWithShots } from './readEventDay';
import { totalsText } from './shootingPdf';
import { makeRoom, margin, type Pdf, writePdf } from './writePdf';

interface Report {
  figures: ShootingStatsExport;
  /** Those of the request that its sender sees. */
  sessions: readonly SessionWithShots[];
  events: ReadonlyMap<string, Event>;
  today: string;
}

const periodTexts = {
  '1month': 'oneMonth',
  '3months': 'threeMonths',
  '6months': 'sixMonths',
  '1year': 'oneYear',
  '3years': 'threeYears',
} as const;

const positionTexts = ['shot1', 'shot2', 'shot3', 'shot4', 'shot5'] as const;

/** Columns of these widths, side by side. */
function columnsOf(...widths: number[]): Column[] {
  let x = margin;
  return widths.map((width) => {
    const column = { x, width: width - 10 };
    x += width;
    return column;
  });
}

/**
 * The figures as the sender's screen shows them. They may follow a filter that the request doesn't tell; the list of
 * sessions has all that was shot.
 */
export function shootingStatsPdf(report: Report, language: Language): Promise<Buffer> {
  const { figures, today } = report;
  const { stats, all } = documentTexts[language];
  const period =
    figures.period === 'all'
      ? all
      : (stats[periodTexts[figures.period as keyof typeof periodTexts]] ?? figures.period);
  const title = `${figures.athleteName} · ${stats.shootingStats}`;
  return writePdf(title, `${period} · ${formatDay(today, language)}`, async (pdf) => {
    await writeFigures(pdf, figures.stats, language);
    await writePositions(pdf, figures.stats.shotPositionStats ?? [], language);
    await writeSessions(pdf, report, language);
  });
}

async function writeFigures(
  pdf: Pdf,
  stats: ShootingStatsExport['stats'],
  language: Language,
): Promise<void> {
  const texts = documentTexts[language].stats;
  const number = (value: number) => writeNumber(value, language);
  const percent = (value: number) => writePercent(rounded(value, 10), language);
  const lines: [string, string][] = [
    [texts.overallAccuracy, percent(stats.overallAccuracy)],
    [texts.totalSessions, number(stats.totalSessions)],
    [texts.totalShots, number(stats.totalShots)],
    [texts.totalHits, number(stats.totalHits)],
  ];
  const accuracies = [
    'proneAccuracy',
    'standingAccuracy',
    'trainingAccuracy',
    'zeroingAccuracy',
    'raceAccuracy',
  ] as const;
  for (const key of accuracies) {
    const value = stats[key];
    // As on the screen, where nothing shot and nothing hit look alike.
    lines.push([texts[key], value ? percent(value) : '-']);
  }
  await writeTable(pdf, columnsOf(250, 120), [texts.overview, ''], lines);
}

async function writePositions(
  pdf: Pdf,
  positions: NonNullable<ShootingStatsExport['stats']['shotPositionStats']>,
  language: Language,
): Promise<void> {
  // Ticked boards don't tell which shot was which.
  if (positions.every(({ total }) => total === 0)) return;
  const texts = documentTexts[language].stats;
  const number = (value: number) => writeNumber(value, language);
  startSection(pdf);
  const head = [texts.shotPosition, texts.totalShots, texts.totalHits, texts.accuracy];
  const rows = positions.map(({ position, total, hits, accuracy }) => {
    const key = positionTexts[position - 1];
    const name = key ? texts[key] : String(position);
    return [name, number(total), number(hits), writePercent(rounded(accuracy, 10), language)];
  });
  await writeTable(pdf, columnsOf(170, 115, 115, 115), head, rows);
}

async function writeSessions(
  pdf: Pdf,
  { sessions, events }: Report,
  language: Language,
): Promise<void> {
  if (sessions.length === 0) return;
  const { stats, date, type, event, shootingTypes } = documentTexts[language];
  startSection(pdf);
  pdf.font('bold').fontSize(12).text(stats.sessions, margin).fontSize(10);
  const rows = sessions.map((session) => {
    const totals = sessionTotals(session, session.shots ?? []);
    return [
      formatDay(session.session_date, language),
      shootingTypes[session.type] ?? String(session.type ?? ''),
      totals.shots > 0 ? totalsText(totals, language) : '-',
      events.get(session.event_id ?? '')?.name || session.event_name || '',
    ];
  });
  const head = [date, type, stats.accuracy, event];
  await writeTable(pdf, columnsOf(105, 95, 100, 215), head, rows);
}

function startSection(pdf: Pdf): void {
  pdf.moveDown(1.5);
  makeRoom(pdf, 80);
}
