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
  return items.flatMap((item) => {
    if (!('str' in item)) return [];
    const { str, width, height, transform } = item;
    // Where the text begins, on its base line; the page itself may lie turned in the file.
    const [x, y] = view.convertToViewportPoint(transform[4], transform[5]) as [number, number];
    return [...str.matchAll(/\S+/g)].map(({ 0: text, index }) => ({
      text,
      x: x + (width * index) / str.length,
      y: y - height,
      w: (width * text.length) / str.length,
      h: height,
    }));
  });
}
