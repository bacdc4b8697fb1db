import { type LevelWord, leftOf, rightOf } from './ocrLines';

const isNumber = ({ text }: LevelWord) => /^[1-9]\d{0,3}$/.test(text);

/**
 * A list's next version crosses out a bib that has changed and prints the new one behind it: "7 37". A line through a text
 * can't be read, so the coach has to look.
 */
export function changedBib(bib: string | null, words: readonly LevelWord[]): string | null {
  const changed = words.find((word, at) => {
    const before = words[at - 1];
    if (!before || !isNumber(before) || !isNumber(word)) return false;
    // More than a space parts two columns.
    const gap = leftOf(word) - rightOf(before);
    return gap < word.h / 2 && [before.text, word.text].includes(bib ?? '');
  });
  return changed?.text ?? null;
}
