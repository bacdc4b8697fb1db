import { execFileSync } from 'node:child_process';

/** In a process of its own: the library is a module that the test runner can't load. */
const script = `
import { buffer } from 'node:stream/consumers';
import { getDocument } from 'pdfjs-dist/legacy/build/pdf.mjs';
const data = new Uint8Array(await buffer(process.stdin));
const pdf = await getDocument({ data, verbosity: 0 }).promise;
const pages = [];
for (let number = 1; number <= pdf.numPages; number++) {
  const { items } = await (await pdf.getPage(number)).getTextContent();
  pages.push(items.map((item) => item.str + (item.hasEOL ? ' ' : '')).join(''));
}
process.stdout.write(JSON.stringify(pages));
`;

/** The text of each page. */
export function readPdf(pdf: Uint8Array): string[] {
  const node = ['--input-type=module', '-e', script];
  return JSON.parse(execFileSync('node', node, { input: pdf, encoding: 'utf8' }));
}
