import { makeRoom, margin, type Pdf } from './writePdf';

export interface Column {
  /** From the page's left edge, in points. */
  x: number;
  width: number;
}

/** Each page that it reaches begins with the head. */
export function writeTable(
  pdf: Pdf,
  columns: readonly Column[],
  head: readonly string[],
  rows: Iterable<readonly string[]>,
): void {
  const writeHead = () => {
    writeRow(pdf.font('bold'), columns, head);
    pdf.font('regular');
  };
  writeHead();
  for (const row of rows) {
    const page = pdf.page;
    makeRoom(pdf, 40);
    if (pdf.page !== page) writeHead();
    writeRow(pdf, columns, row);
  }
}

function writeRow(pdf: Pdf, columns: readonly Column[], cells: readonly string[]): void {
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
