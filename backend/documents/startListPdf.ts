import { compareByName, compareNaturally } from '@/features/athletes/model/rosterOrder';
import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import type { Language } from '@/i18n/languages';
import { documentTexts } from './documentTexts';
import { writeTable } from './pdfTable';
import { aboutEvent, athleteName, type EventDay } from './readEventDay';
import { margin, writePdf } from './writePdf';

const columns = [
  { x: margin, width: 70 },
  { x: margin + 80, width: 330 },
  { x: margin + 420, width: 95 },
];

/** In the order of starting, also over midnight; whoever has no time yet comes last. */
export function startListPdf(day: EventDay, language: Language): Promise<Buffer> {
  const { event, entries, athletes } = day;
  const texts = documentTexts[language];
  const rows = entries.map(({ athlete_id, bib_number, start_time }) => {
    const athlete = athletes.get(athlete_id);
    const clock = parseStartClock(start_time && String(start_time));
    const start = clock ? startClockText(clock) : String(start_time ?? '');
    return { athlete, bib: String(bib_number ?? ''), start, hour: clock?.hours ?? 12 };
  });
  const isLate = rows.some(({ hour }) => hour >= 20);
  const isNextDay = ({ hour }: { hour: number }) => isLate && hour < 5;
  rows.sort(
    (one, other) =>
      Number(!one.start) - Number(!other.start) ||
      Number(isNextDay(one)) - Number(isNextDay(other)) ||
      one.start.localeCompare(other.start) ||
      Number(!one.bib) - Number(!other.bib) ||
      compareNaturally(one.bib, other.bib) ||
      compareByName(one.athlete ?? {}, other.athlete ?? {}, 'lastname'),
  );
  const title = `${event.name} · ${texts.startList}`;
  return writePdf(title, aboutEvent(event, language), (pdf) =>
    writeTable(
      pdf,
      columns,
      [texts.bib, texts.athlete, texts.start],
      rows.map(({ bib, athlete, start }) => [bib, athleteName(athlete), start]),
    ),
  );
}
