import { createInstance, type TFunction } from 'i18next';
import type { Language } from '@/i18n/languages';
import { loadTexts, startI18n } from '@/i18n/startI18n';

/** The app's own texts, as its screens get them. */
export async function translatorFor(language: Language): Promise<TFunction> {
  const i18n = createInstance();
  await startI18n(i18n, [language], { getItem: async () => null });
  await loadTexts(i18n, language);
  return i18n.t;
}
