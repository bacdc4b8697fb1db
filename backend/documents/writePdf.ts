import { buffer } from 'node:stream/consumers';
import PDFDocument from 'pdfkit';

export type Pdf = PDFKit.PDFDocument;

// Those that every reader has lack "ě" and "ł".
const fonts = {
  regular: require.resolve('dejavu-fonts-ttf/ttf/DejaVuSans.ttf'),
  bold: require.resolve('dejavu-fonts-ttf/ttf/DejaVuSans-Bold.ttf'),
};

export const margin = 40;
export const grey = '#5b6470';

/**
 * The library tries a word that is longer than a line with each of its ends: a picture pasted as text kept everybody
 * waiting for minutes, or ended the server. The space that it may break at has no width. Copied from a web page, a whole
 * text may be one such word, by spaces that don't break.
 */
const breakable = (text: unknown) =>
  `${text ?? ''}`
    .replace(/[\S\u00a0\u2007\u202f\ufeff]{200,}/gu, (word) => word.replace(/\s/gu, ' '))
    .replace(/\S{200}/gu, '$&\u200b');

const pictures = /(?:\p{RGI_Emoji}|\p{Extended_Pictographic})\s?/gv;

/** What the library doesn't tell of: the font in use, and each word that was measured in it, letter by letter. */
interface Inside {
  _font: { font: { hasGlyphForCodePoint(code: number): boolean }; layoutCache: object };
}

/** Without the emojis that the font lacks, each of which would be an empty box. */
const printable = (text: string, { font }: Inside['_font']) =>
  text.replace(pictures, (found) =>
    font.hasGlyphForCodePoint(found.codePointAt(0)!) ? found : '',
  );

/** In characters. Measured words take much more memory than the document. */
const MOST_KEPT = 20_000;

function writeTexts(pdf: Pdf): void {
  const { text, heightOfString } = pdf;
  let kept = 0;
  const prepare = (written: unknown) => {
    const { _font } = pdf as unknown as Inside;
    const words = printable(breakable(written), _font);
    kept += words.length;
    if (kept > MOST_KEPT) {
      kept = words.length;
      _font.layoutCache = Object.create(null);
    }
    return words;
  };
  Object.assign(pdf, {
    text: (written: unknown, ...place: []) => text.call(pdf, prepare(written), ...place),
    heightOfString: (written: unknown, ...place: []) =>
      heightOfString.call(pdf, prepare(written), ...place),
  });
}

/** An A4 document that begins with a title and, in grey, a line about it. */
export async function writePdf(
  title: string,
  subtitle: string,
  draw: (pdf: Pdf) => Promise<void> | void,
): Promise<Buffer> {
  // The library fails at half an emoji, which a name that was cut may end with.
  const info = { Title: title.toWellFormed() };
  // The library would read a font that it began with from its file again, each time it is called by its name.
  const pdf = new PDFDocument({ size: 'A4', margin, font: '', info });
  writeTexts(pdf);
  for (const [name, file] of Object.entries(fonts)) pdf.registerFont(name, file);
  const content = buffer(copiesOf(pdf));
  pdf.font('bold').fontSize(18).text(title);
  pdf.font('regular').fontSize(10).fillColor(grey).text(subtitle).fillColor('black').moveDown();
  await draw(pdf);
  pdf.end();
  return content;
}

/** A piece of a few bytes would hold the 64 kB that it was cut from: together more than ten times the document. */
async function* copiesOf(pieces: AsyncIterable<Buffer>): AsyncGenerator<Uint8Array> {
  for await (const piece of pieces) yield Uint8Array.from(piece);
}

/** Begins a new page when the present one has no room for something of this height. */
export function makeRoom(pdf: Pdf, height: number): void {
  if (pdf.y + height > pdf.page.height - margin) pdf.addPage();
}
