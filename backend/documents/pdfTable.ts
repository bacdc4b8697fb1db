import { setImmediate as nextTurn } from 'node:timers/promises';
import { makeRoom, margin, type Pdf } from './writePdf';

export interface Column {
  /** From the page's left edge, in points. */
  x: number;
  width: number;
  /** Of a text that is cut off behind them; two unless given. */
  lines?: number;
}

const LINE_HEIGHT = 14;
const heightOf = ({ lines = 2 }: Column) => lines * LINE_HEIGHT;

/** Each page that it reaches begins with the head. Long ones take seconds, and others are served meanwhile. */
export async function writeTable(
  pdf: Pdf,
  columns: readonly Column[],
  head: readonly string[],
  rows: Iterable<readonly string[]>,
): Promise<void> {
  const writeHead = () => {
    writeRow(pdf.font('bold'), columns, head);
    pdf.font('regular');
  };
  writeHead();
  const highest = Math.max(...columns.map(heightOf));
  for (const row of rows) {
    const page = pdf.page;
    makeRoom(pdf, highest + 12);
    if (pdf.page !== page) {
      await nextTurn();
      writeHead();
    }
    writeRow(pdf, columns, row);
  }
}

function writeRow(pdf: Pdf, columns: readonly Column[], cells: readonly string[]): void {
  const top = pdf.y + 4;
  let bottom = top;
  for (const [index, column] of columns.entries()) {
    const { x, width } = column;
    pdf.text(cells[index]!, x, top, { width, height: heightOf(column), ellipsis: true });
    bottom = Math.max(bottom, pdf.y);
  }
  pdf.moveTo(margin, bottom + 3).lineTo(pdf.page.width - margin, bottom + 3);
  pdf.lineWidth(0.5).stroke('#cfd5dc');
  pdf.x = margin;
  pdf.y = bottom + 3;
}
