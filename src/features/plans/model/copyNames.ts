/** Stands for the number inside a numbered suffix. */
export const COPY_INDEX_SENTINEL = 'COPYIDX';

const MAX_NAME_LENGTH = 255;
const MAX_SUFFIXES = 20;

/** What a language puts behind the name of a copy: "(copy)", and "(copy COPYIDX)" from the second on. */
export interface CopySuffixes {
  bare: string;
  numbered: string;
  /** Of all languages: the copied name may have been given in another one. */
  known: readonly string[];
}

/** A name without the suffixes of a copy, and the number that they give it. */
export function splitCopyName(
  name: string | null | undefined,
  { known, bare, numbered }: CopySuffixes,
): { base: string; index: number | null } {
  const patterns = [...new Set([...known, bare, numbered])].filter(Boolean).map(patternOf);
  let base = (name ?? '').trim();
  let index: number | null = null;
  for (let count = 0; base && count < MAX_SUFFIXES; count += 1) {
    const matches = patterns.map((pattern) => pattern.exec(base)).filter((match) => match !== null);
    const [match] = matches.sort((one, other) => one.index - other.index);
    if (!match) break;
    index = Math.max(index ?? 0, Number(match[1] ?? 1));
    const rest = base.slice(0, match.index).trim();
    // The name is nothing but a suffix.
    if (!rest) break;
    base = rest;
  }
  return { base, index };
}

/** "Base" becomes "Base (copy)", then "Base (copy 2)": the lowest number that is free. */
export function nextCopyName(
  name: string,
  namesInUse: readonly (string | null | undefined)[],
  suffixes: CopySuffixes,
): string {
  const { base } = splitCopyName(name, suffixes);
  if (!base) return '';
  const used = new Set<number | null>();
  for (const other of namesInUse) {
    const split = splitCopyName(other, suffixes);
    if (split.base.toLowerCase() === base.toLowerCase()) used.add(split.index);
  }
  let index = 1;
  while (used.has(index)) index += 1;
  const { bare, numbered } = suffixes;
  const suffix = index === 1 ? bare : numbered.replaceAll(COPY_INDEX_SENTINEL, `${index}`);
  const room = Math.max(0, MAX_NAME_LENGTH - suffix.length - 1);
  return `${base.slice(0, room).trimEnd()} ${suffix}`;
}

function patternOf(suffix: string): RegExp {
  const escaped = suffix.replace(/[.*+?^${}()|[\]\\]/g, '\\$&');
  return new RegExp(`\\s*${escaped.replaceAll(COPY_INDEX_SENTINEL, '(\\d{1,4})')}$`, 'i');
}
