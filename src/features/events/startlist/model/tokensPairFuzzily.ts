/** Shorter words are too alike to forgive a letter. */
const MIN_LENGTH = 5;

/** Whether the words of two names go together in pairs, each with one misread letter at most. */
export function tokensPairFuzzily(read: readonly string[], known: readonly string[]): boolean {
  if (read.length !== known.length) return false;
  /** For each known word the read one that has it. */
  const partners: (number | undefined)[] = [];
  const findsPartner = (index: number, tried: Set<number>): boolean =>
    known.some((word, place) => {
      if (tried.has(place) || !isSimilarWord(read[index]!, word)) return false;
      tried.add(place);
      const rival = partners[place];
      if (rival !== undefined && !findsPartner(rival, tried)) return false;
      partners[place] = index;
      return true;
    });
  return read.every((_, index) => findsPartner(index, new Set()));
}

export function isSimilarWord(read: string, known: string): boolean {
  if (Math.abs(read.length - known.length) > 3) return false;
  if (read === known || isMisread(read, known)) return true;
  const [one, other] = [[...read], [...known]];
  if (one.length < MIN_LENGTH || Math.abs(one.length - other.length) > 1) return false;
  const start = one.findIndex((letter, index) => letter !== other[index]);
  const from = start < 0 ? one.length : start;
  // What follows the difference must be equal; the longer word has one letter more to skip.
  const rest = one.slice(from + (one.length >= other.length ? 1 : 0));
  const otherRest = other.slice(from + (other.length >= one.length ? 1 : 0));
  return rest.join('') === otherRest.join('');
}

/** Readers of photos may know no "ß", which is "ss" here, and no "ü": they make "GroBBmann", "WeiR" and "Jiirgen" of it. */
function isMisread(read: string, known: string): boolean {
  const [start = '', end] = known.split('ss');
  const rest = read.length - start.length - (end ?? '').length;
  const isSharp = end !== undefined && read.startsWith(start) && read.endsWith(end);
  return (
    known.length >= MIN_LENGTH &&
    (read.replace('ii', 'u') === known || (isSharp && rest > 0 && rest < 3))
  );
}
