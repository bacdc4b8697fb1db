import { compareByName, compareNaturally } from '@/features/athletes/model/rosterOrder';
import {
  parseStartClock,
  secondsOfStarts,
  startClockText,
} from '@/features/events/model/startClock';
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
  const clocks = entries.map(({ start_time }) => parseStartClock(start_time && String(start_time)));
  const seconds = secondsOfStarts(clocks);
  const rows = entries
    .map(({ athlete_id, bib_number, start_time }, index) => {
      const clock = clocks[index];
      return {
        athlete: athletes.get(athlete_id),
        bib: String(bib_number ?? ''),
        start: clock ? startClockText(clock) : String(start_time ?? ''),
        order: seconds[index] ?? Number.MAX_VALUE,
      };
    })
    .sort(
      (one, other) =>
        Number(!one.start) - Number(!other.start) ||
        one.order - other.order ||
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
