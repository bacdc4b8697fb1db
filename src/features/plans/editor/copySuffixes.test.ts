import { i18n } from '@/i18n';
import { SUPPORTED_LANGUAGES } from '@/i18n/languages';
import { loadTexts } from '@/i18n/startI18n';
import { splitCopyName } from '../model/copyNames';
import { copySuffixes } from './copySuffixes';

test.each(SUPPORTED_LANGUAGES)(
  'the copies named in "%s" are known in all languages',
  async (lng) => {
    await loadTexts(i18n, lng);
    for (const [text, index] of [
      [i18n.t('trainingPlans.copySuffix', { lng }), 1],
      [i18n.t('trainingPlans.copySuffixNumbered', { lng, n: 3 }), 3],
    ] as const) {
      expect(splitCopyName(`Base ${text}`, copySuffixes())).toEqual({ base: 'Base', index });
    }
  },
);
