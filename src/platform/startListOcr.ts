import { requireOptionalNativeModule } from 'expo';
import type { OcrReading } from '@/features/events/startlist/model/ocrLines';
import type { StartListOcr } from './startListOcr.types';

interface NativeReader {
  recognize(photoUri: string): Promise<OcrReading>;
}

/** `modules/start-list-ocr` */
export const startListOcr: StartListOcr = {
  prepare: () => {},
  isPrepared: async () => true,
  recognize: async (photoUri) => {
    const reader = requireOptionalNativeModule<NativeReader>('StartListOcr');
    return reader ? reader.recognize(photoUri) : 'missing';
  },
};
