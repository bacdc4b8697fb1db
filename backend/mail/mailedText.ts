const LONGEST = 60;

/**
 * What somebody typed, as a mail carries it to others. Anybody can have the server write to any address: they must
 * not be able to say much, on a line of its own or by anything that mail programs make a link of.
 */
export function mailedText(text: string): string {
  const line = text
    // Letters that nobody sees can turn the rest of the mail's line around, or hide in an address.
    .replace(/\p{Cf}/gu, '')
    .replace(/[/\\:@\s]+/g, ' ')
    .replace(/[.．。｡](?=\p{L})/gu, '. ')
    .trim();
  return line.length > LONGEST ? `${line.slice(0, LONGEST).trimEnd()}…` : line;
}

/** The same of a person's name, which needs no telephone number. */
export const mailedName = (name: string): string => mailedText(name.replace(/\p{N}/gu, '')) || '?';
