/** Letters that no accent can be taken off. */
const bases: Record<string, string> = { ł: 'l', đ: 'd', ø: 'o', ß: 'ss', æ: 'ae', œ: 'oe' };

const plain = (text: string) =>
  text
    .toLowerCase()
    .normalize('NFD')
    .replace(/[\u0300-\u036f]/g, '')
    .replace(/[łđøßæœ]/g, (letter) => bases[letter]!);

/** Whether one of the texts holds what was typed: "novak " finds "Nováková". Nothing typed finds all. */
export function searchFor(typed: string): (...texts: unknown[]) => boolean {
  const wanted = plain(typed.trim());
  return (...texts) =>
    !wanted || texts.some((text) => text != null && plain(String(text)).includes(wanted));
}
