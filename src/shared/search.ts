/** Letters that no accent can be taken off. */
const bases: Record<string, string> = {
  ...{ ł: 'l', đ: 'd', ø: 'o', ß: 'ss', æ: 'ae', œ: 'oe' },
  ...{ Ł: 'L', Đ: 'D', Ø: 'O', Æ: 'AE', Œ: 'OE' },
};

export const withoutAccents = (text: string) =>
  text
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[łđøßæœŁĐØÆŒ]/g, (letter) => bases[letter]!);

/** In lower case and without accents. */
export const plainLetters = (text: string) => withoutAccents(text.toLowerCase());

/** Where the text holds what was typed: from its first letter to behind its last one. */
export function placeOf(typed: string, text: string): [number, number] | null {
  const wanted = plainLetters(typed.trim());
  const start = plainLetters(text).indexOf(wanted);
  if (!wanted || start < 0) return null;
  // "ß" has become two letters, an accent of its own none.
  const origins = text
    .split('')
    .flatMap((letter, at) => Array(plainLetters(letter).length).fill(at));
  return [origins[start], origins[start + wanted.length - 1] + 1];
}

/** Whether one of the texts holds what was typed: "novak " finds "Nováková". Nothing typed finds all. */
export function searchFor(typed: string): (...texts: unknown[]) => boolean {
  const wanted = plainLetters(typed.trim());
  return (...texts) =>
    !wanted || texts.some((text) => text != null && plainLetters(String(text)).includes(wanted));
}
