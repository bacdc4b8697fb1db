import type { Browser } from 'playwright-core';

/** As organisers print them: bib, name, year of birth, category, nation, club and start time. */
type PrintedRow = readonly string[];

const listOf = (rows: readonly PrintedRow[]) => `
  <h1>Český pohár, sprint juniorky</h1>
  <p>Startovní listina 20. 12. 2026</p>
  <table>
    <tr>${['Nr', 'Jméno', 'Roč', 'Kat', 'Stát', 'Klub', 'Start'].map((head) => `<th>${head}`).join('')}
    ${rows.map((row) => `<tr>${row.map((cell) => `<td>${cell}`).join('')}`).join('')}
  </table>`;

const look = 'font: 22px Arial, sans-serif; color: #222;';
const cells = 'td, th { padding: 5px 14px; text-align: left; }';

/** A photo of the printed page on a table, held askew. The lines between its cells make it hard to read. */
export async function photograph(browser: Browser, rows: readonly PrintedRow[]): Promise<Buffer> {
  const page = await browser.newPage({
    viewport: { width: 1500, height: 1700 },
    deviceScaleFactor: 2,
  });
  await page.setContent(`<style>
    ${cells}
    table { border-collapse: collapse; }
    td, th { border: 1px solid; }
    body { margin: 0; perspective: 2600px; background: #6b5b4b; }
    main {
      ${look} position: absolute; left: 130px; top: 60px; padding: 60px; background: #fdfcf8;
      transform: rotateX(12deg) rotateY(-6deg) rotateZ(2deg);
    }
  </style><main>${listOf(rows)}</main>`);
  const photo = await page.screenshot({ type: 'jpeg', quality: 85 });
  await page.close();
  return photo;
}

/** A list's second page: without a title, and with lines around wide cells. */
export async function photographTable(
  browser: Browser,
  rows: readonly PrintedRow[],
): Promise<Buffer> {
  const page = await browser.newPage({
    viewport: { width: 1500, height: 1150 },
    deviceScaleFactor: 1.6,
  });
  const lineOf = (row: PrintedRow) => `<tr>${row.map((cell) => `<td>${cell}`).join('')}`;
  await page.setContent(`<style>
    body { margin: 0; background: #54606b; font: 26px "DejaVu Sans", Arial; color: #222; }
    main {
      position: absolute; left: 60px; top: 50px; padding: 50px; background: #fbfaf4;
      transform: rotate(0.8deg);
    }
    table { border-collapse: collapse; }
    td { padding: 6px 14px; border: 1px solid; }
  </style><main><table>${rows.map(lineOf).join('')}</table></main>`);
  const photo = await page.screenshot({ type: 'jpeg', quality: 80 });
  await page.close();
  return photo;
}

/** The file that the browser prints. */
export async function printToPdf(browser: Browser, rows: readonly PrintedRow[]): Promise<Buffer> {
  const page = await browser.newPage();
  await page.setContent(`<style>${cells} body { ${look} zoom: 0.6; }</style>${listOf(rows)}`);
  const pdf = await page.pdf({ format: 'A4' });
  await page.close();
  return pdf;
}
