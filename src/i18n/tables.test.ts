import { i18n } from './index';
import { type Language, SUPPORTED_LANGUAGES } from './languages';
import { loadTexts } from './startI18n';

const PLURAL_FORMS: Record<Language, string[]> = {
  en: ['one', 'other'],
  cs: ['one', 'few', 'other'],
  de: ['one', 'other'],
  pl: ['one', 'few', 'many', 'other'],
  fr: ['one', 'many', 'other'],
};

/** Wrong quotes and dots; in French also a missing narrow no-break space (U+202F) at : ; ! ? « ». */
const MISPRINTS: Partial<Record<Language, RegExp>> = {
  cs: /["'”]|\.\.\./,
  de: /["'”]|\.\.\./,
  pl: /["'“]|\.\.\./,
  fr: /["'“”]|\.\.\.|[^\u202f!?][:;!?»](?=[\s.,)]|$)|«(?!\u202f)/,
};

type Table = { [key: string]: string | Table };

function textsIn(table: Table, path = ''): [key: string, text: string][] {
  return Object.entries(table).flatMap(([name, value]) =>
    typeof value === 'string' ? [[path + name, value]] : textsIn(value, `${path}${name}.`),
  );
}

const textsOf = (language: Language) =>
  new Map(textsIn(i18n.getResourceBundle(language, 'translation')));
const stemOf = (key: string) => key.replace(/_(one|few|many|other)$/, '');
// Finds badly written ones too, so that they count as unknown.
const placeholdersIn = (text = '') => text.match(/\{+[^{}]*\}+/g) ?? [];

let english: Map<string, string>;
beforeAll(async () => {
  await loadTexts(i18n, 'en');
  english = textsOf('en');
});

/** The English keys, each plural set with the forms of the language. */
function keysNeededIn(language: Language): Set<string> {
  return new Set(
    [...english.keys()].flatMap((key) =>
      key === stemOf(key) ? key : PLURAL_FORMS[language].map((form) => `${stemOf(key)}_${form}`),
    ),
  );
}

function faultsOf(language: Language): string[] {
  const texts = textsOf(language);
  const needed = keysNeededIn(language);
  const faults = [...needed].filter((key) => !texts.has(key)).map((key) => `${key}: missing`);

  for (const [key, text] of texts) {
    const stem = stemOf(key);
    // Czech has a form of its own for fractions, which few counts need.
    const isCzechFraction =
      language === 'cs' && key === `${stem}_many` && needed.has(`${stem}_few`);
    if (!needed.has(key) && !isCzechFraction) faults.push(`${key}: not in the English table`);
    if (!text.trim()) faults.push(`${key}: empty`);

    const known = [stem, `${stem}_one`, `${stem}_other`].flatMap((form) =>
      placeholdersIn(english.get(form)),
    );
    for (const placeholder of placeholdersIn(text)) {
      if (!known.includes(placeholder)) faults.push(`${key}: unknown placeholder ${placeholder}`);
    }
    // French says 0 with this form too.
    const needsCount = language === 'fr' && key.endsWith('_one') && known.includes('{{count}}');
    if (needsCount && !text.includes('{{count}}')) faults.push(`${key}: lacks {{count}}`);

    const misprint = text.match(MISPRINTS[language] ?? /$^/)?.[0];
    if (misprint) faults.push(`${key}: misprint at "${misprint}"`);
  }
  return faults;
}

test.each(SUPPORTED_LANGUAGES)('the %s table is complete and well formed', async (language) => {
  await loadTexts(i18n, language);
  expect(faultsOf(language)).toEqual([]);
});
