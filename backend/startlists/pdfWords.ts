import type { getDocument, PDFPageProxy } from 'pdfjs-dist';
import type { OcrWord } from '@/features/events/startlist/model/ocrLines';

/** The words of each page with their boxes, as a recogniser would find them. */
export async function pdfWords(data: Uint8Array, open: typeof getDocument): Promise<OcrWord[][]> {
  const pdf = await open({ data, verbosity: 0 }).promise;
  const pages: OcrWord[][] = [];
  for (let number = 1; number <= pdf.numPages; number++) {
    pages.push(await wordsOf(await pdf.getPage(number)));
  }
  return pages;
}

async function wordsOf(page: PDFPageProxy): Promise<OcrWord[]> {
  const { items } = await page.getTextContent();
  const view = page.getViewport({ scale: 1 });
  const words: OcrWord[] = [];
  for (const item of items) {
    if (!('str' in item)) continue;
    const { str, width, height, transform } = item;
    // Where the text begins, on its base line; the page itself may lie turned in the file.
    const [x, y] = view.convertToViewportPoint(transform[4], transform[5]) as [number, number];
    const unit = width / usualWidth(str);
    for (const { 0: text, index } of str.matchAll(/\S+/g)) {
      const word = {
        text,
        x: x + unit * usualWidth(str.slice(0, index)),
        y: y - height,
        w: unit * usualWidth(text),
        h: height,
      };
      const before = words.at(-1);
      if (before && index === 0 && continues(before, word)) {
        before.text += text;
        before.w = word.x + word.w - before.x;
      } else {
        words.push(word);
      }
    }
  }
  return words;
}

/** The file tells how long a text is, and not where its words begin. In small letters. */
function usualWidth(text: string): number {
  let width = 0;
  for (const letter of text) {
    if (/[\s.,:;'’|iíjlI-]/.test(letter)) width += 0.5;
    else width += /\p{Lu}/u.test(letter) ? 1.25 : 1;
  }
  return width;
}

/** A ligature is a text of its own in the file: "Zofia" comes as "Zo", "fi" and "a". */
function continues(before: OcrWord, word: OcrWord): boolean {
  const touching = word.h / 20;
  const gap = word.x - (before.x + before.w);
  return Math.abs(gap) < touching && Math.abs(word.y + word.h - before.y - before.h) < touching;
}
