import { plainLetters } from '@/shared/search';

/** For comparing: "ŠÍPEK-LÓRÁNT  Ana" becomes "sipek lorant ana", and "Größl", printed as "GRÖSSL", "grossl". */
export function normalizeName(name: string | null | undefined): string {
  return plainLetters(name ?? '')
    .replace(/[\u1ab0-\u1aff\u1dc0-\u1dff\u20d0-\u20ff\ufe20-\ufe2f]/g, '')
    .replace(/[-–.,'’\s]+/g, ' ')
    .trim();
}

export function nameTokens(name: string): string[] {
  const normalized = normalizeName(name);
  return normalized === '' ? [] : normalized.split(' ');
}

/** The words of a name as lists print it: "Müller" also stands there as "MULLER" and as "MUELLER". */
export function printedForms(name: string): string[][] {
  const umlauts = /[äöüø]/gi;
  const whole = name.normalize('NFC');
  const spelled = whole.replace(umlauts, (letter) => `${letter}e`);
  return (spelled === whole ? [whole] : [whole, spelled]).map(nameTokens);
}
