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
    for (const { 0: text, index } of str.matchAll(/\S+/g)) {
      const word = {
        text,
        x: x + (width * index) / str.length,
        y: y - height,
        w: (width * text.length) / str.length,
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

/** A ligature is a text of its own in the file: "Zofia" comes as "Zo", "fi" and "a". */
function continues(before: OcrWord, word: OcrWord): boolean {
  const touching = word.h / 20;
  const gap = word.x - (before.x + before.w);
  return Math.abs(gap) < touching && Math.abs(word.y + word.h - before.y - before.h) < touching;
}
