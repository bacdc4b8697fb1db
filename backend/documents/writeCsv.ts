import type { Language } from '@/i18n/languages';

type Rows = readonly (readonly unknown[])[];

/** Spreadsheets take the byte order mark for UTF-8. */
export const writeCsv = (rows: Rows, language: Language) => `\uFEFF${writeRows(rows, language)}`;

/** Cells are parted as is usual in the region. */
export function writeRows(rows: Rows, language: Language): string {
  const separator = language === 'en' ? ',' : ';';
  const write = (value: unknown) => {
    if (typeof value === 'number') {
      // Else a German spreadsheet would read 18.4 as a day in April.
      return language === 'en' ? String(value) : String(value).replace('.', ',');
    }
    const text = String(value ?? '');
    // A spreadsheet would run it as a formula.
    const harmless = /^[=+\-@\t\r]/.test(text) ? `'${text}` : text;
    return /[",;\r\n]/.test(harmless) ? `"${harmless.replaceAll('"', '""')}"` : harmless;
  };
  return rows.map((cells) => `${cells.map(write).join(separator)}\r\n`).join('');
}
