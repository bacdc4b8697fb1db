// Made once, since it costs more than all the comparisons.
const collator = new Intl.Collator();

/** In the order of the device's language; a missing text counts as an empty one. */
export function compareTexts(one: string | null | undefined, other: string | null | undefined) {
  return collator.compare(one ?? '', other ?? '');
}
