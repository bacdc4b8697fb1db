import type { i18n } from 'i18next';
import type { KeyValueStore } from '@/platform/keyValueStore.types';
import { cs } from './cs';
import { de } from './de';
import { en } from './en';
import { fr } from './fr';
import { isSupportedLanguage } from './languages';
import { pl } from './pl';

// Written by the storage service.
const LANGUAGE_KEY = '@kestrova:language';

/**
 * Has every text ready when it returns, in the device's language. The promise ends when the language
 * that the user chose earlier, if any, has taken over; it never fails.
 */
export async function startI18n(
  i18n: i18n,
  deviceLanguages: (string | null)[],
  store: Pick<KeyValueStore, 'getItem'>,
): Promise<void> {
  const [deviceLanguage] = deviceLanguages;
  i18n.init({
    lng: isSupportedLanguage(deviceLanguage) ? deviceLanguage : 'en',
    fallbackLng: 'en',
    resources: {
      en: { translation: en },
      cs: { translation: cs },
      de: { translation: de },
      pl: { translation: pl },
      fr: { translation: fr },
    },
    // A colon in a key is text: there is one namespace.
    nsSeparator: false,
    interpolation: { escapeValue: false },
  });
  try {
    const savedLanguage = await store.getItem(LANGUAGE_KEY);
    if (isSupportedLanguage(savedLanguage)) await i18n.changeLanguage(savedLanguage);
  } catch {
    // The device's language stays.
  }
}
