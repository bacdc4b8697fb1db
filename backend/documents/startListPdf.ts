import { compareByName, compareNaturally } from '@/features/athletes/model/rosterOrder';
import { parseStartClock, startClockText } from '@/features/events/model/startClock';
import type { Language } from '@/i18n/languages';
import { documentTexts } from './documentTexts';
import { aboutEvent, athleteName, type EventDay } from './readEventDay';
import { makeRoom, margin, type Pdf, writePdf } from './writePdf';

const columns = [
  { x: margin, width: 70 },
  { x: margin + 80, width: 330 },
  { x: margin + 420, width: 95 },
];

/** In the order of starting; whoever has no time yet comes last. */
export function startListPdf(day: EventDay, language: Language): Promise<Buffer> {
  const { event, entries, athletes } = day;
  const texts = documentTexts[language];
  const rows = entries
    .map(({ athlete_id, bib_number, start_time }) => {
      const athlete = athletes.get(athlete_id);
      const clock = parseStartClock(start_time && String(start_time));
      const start = clock ? startClockText(clock) : String(start_time ?? '');
      return { athlete, bib: String(bib_number ?? ''), start };
    })
    .sort(
      (one, other) =>
        Number(!one.start) - Number(!other.start) ||
        one.start.localeCompare(other.start) ||
        Number(!one.bib) - Number(!other.bib) ||
        compareNaturally(one.bib, other.bib) ||
        compareByName(one.athlete ?? {}, other.athlete ?? {}, 'lastname'),
    );
  const title = `${event.name} · ${texts.startList}`;
  return writePdf(title, aboutEvent(event, language), (pdf) => {
    const head = [texts.bib, texts.athlete, texts.start];
    writeRow(pdf.font('bold'), head);
    pdf.font('regular');
    for (const { bib, athlete, start } of rows) {
      const page = pdf.page;
      makeRoom(pdf, 40);
      if (pdf.page !== page) {
        writeRow(pdf.font('bold'), head);
        pdf.font('regular');
      }
      writeRow(pdf, [bib, athleteName(athlete), start]);
    }
  });
}

function writeRow(pdf: Pdf, cells: readonly string[]): void {
  const top = pdf.y + 4;
  let bottom = top;
  for (const [index, { x, width }] of columns.entries()) {
    pdf.text(cells[index]!, x, top, { width, height: 28, ellipsis: true });
    bottom = Math.max(bottom, pdf.y);
  }
  pdf.moveTo(margin, bottom + 3).lineTo(pdf.page.width - margin, bottom + 3);
  pdf.lineWidth(0.5).stroke('#cfd5dc');
  pdf.x = margin;
  pdf.y = bottom + 3;
}
