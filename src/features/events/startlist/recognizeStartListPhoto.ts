import { discardPicked } from '@/platform/discardPicked';
import { legible, shrinkPhoto } from '@/platform/imagePicker';
import { isNativeModuleAvailable } from '@/platform/nativeModules';
import { startListOcr } from '@/platform/startListOcr';
import { assembleOcrRows } from './model/assembleOcrRows';
import { straightenPage } from './model/lineSlopes';
import { cleanWords } from './model/ocrLines';
import { repairWord } from './model/repairWord';
import type { PhotographedPage } from './model/startList';

export const START_LIST_OCR_MODULE = 'StartListOcr';

export const isStartListOcrAvailable = (): boolean =>
  isNativeModuleAvailable(START_LIST_OCR_MODULE);

/** The entries on a photographed page, which may lie on its side; the reference year as in `entryReaderFor`. */
export async function recognizeStartListPhoto(
  photoUri: string,
  referenceYear: number,
  signal?: AbortSignal,
): Promise<PhotographedPage> {
  const page = await readPage(photoUri, referenceYear, signal);
  if (page.rows.length > 0) return page;
  for (const turn of [90, -90]) {
    if (signal?.aborted) throw new Error('Cancelled');
    const turned = await shrinkPhoto({ uri: photoUri, name: '', type: '' }, { ...legible, turn });
    try {
      const found = await readPage(turned.uri, referenceYear, signal);
      if (found.rows.length > 0) return found;
    } finally {
      discardPicked(turned.uri);
    }
  }
  return page;
}

async function readPage(
  photoUri: string,
  referenceYear: number,
  signal?: AbortSignal,
): Promise<PhotographedPage> {
  const reading = await startListOcr.recognize(photoUri, signal);
  if (reading === 'missing') {
    const message = 'Start list photo recognition is not in this build of the app';
    throw Object.assign(new Error(message), { code: 'start_list_ocr_unavailable' });
  }
  const words = straightenPage(cleanWords(reading.words)).map((word) => ({
    ...word,
    text: repairWord(word.text),
  }));
  return assembleOcrRows({ words }, referenceYear);
}
