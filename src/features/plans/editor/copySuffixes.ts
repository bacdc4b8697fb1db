import { i18n } from '@/i18n';
import { COPY_INDEX_SENTINEL, type CopySuffixes } from '../model/copyNames';

/** Of every language: a browser has loaded only one or two of them. */
const KNOWN_COPY_WORDS = ['copy', 'kopie', 'kopia', 'copie'];

/** For a name in the user's language. */
export function copySuffixes(): CopySuffixes {
  return {
    bare: i18n.t('trainingPlans.copySuffix'),
    numbered: i18n.t('trainingPlans.copySuffixNumbered', { n: COPY_INDEX_SENTINEL }),
    known: KNOWN_COPY_WORDS.flatMap((word) => [`(${word})`, `(${word} ${COPY_INDEX_SENTINEL})`]),
  };
}
