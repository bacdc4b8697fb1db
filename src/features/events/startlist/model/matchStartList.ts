import type { Athlete } from '@/features/athletes/model/athlete';
import { isFromStartList } from '@/features/athletes/model/guests';
import type { EventAthlete } from '@/features/events/model/eventAthlete';
import { findDoubtfulTimes } from './doubtfulTimes';
import { printedForms } from './normalizeName';
import type { StartListRow } from './startList';
import { isSimilarWord, tokensPairFuzzily } from './tokensPairFuzzily';

/** Whom a row names. */
export interface StartListMatch {
  /**
   * "exact": the same name and birth year. "likely": the year is unknown, or the name differs slightly.
   * "ambiguous": several athletes fit, or several rows name this one.
   */
  status: 'none' | 'likely' | 'exact' | 'ambiguous';
  athlete_ids: string[];
  /** 2 for the same name, 1 for a similar one; 1 more for the same birth year. 0 for another birth year. */
  score: number;
  /** The name differs slightly. */
  fuzzy: boolean;
  doubts: readonly Doubt[];
}

/**
 * What else speaks against taking over a row unasked. "time": bib and start time don't fit the rows beside. "bib": another
 * number may be the bib. "year": the birth year differs, or is missing while others on the list have one.
 */
export type Doubt = 'time' | 'bib' | 'year';

interface MatchOptions {
  /** As in photos: forgives a misread letter, and doubts times that don't fit. */
  fuzzy: boolean;
  /** Also finds whose name is the same and birth year another, for the coach to decide. */
  withOtherYears?: boolean;
}

interface Candidate {
  id: string;
  names: string[][];
  /** The same for equal names in any order. */
  keys: string[];
  /** Without spaces, either name first. */
  letters: string[];
  birthYear: number | null;
  gender: Athlete['gender'];
}

/** By the number of words in the name. */
type CandidateIndex = Map<number, Candidate[]>;

const noMatch: StartListMatch = {
  status: 'none',
  athlete_ids: [],
  score: 0,
  fuzzy: false,
  doubts: [],
};

/**
 * Whom a start list may name: all whom the user could enter in the event by hand, or finds in it. With the id of
 * a user in place of the event's entries only those whom this one has created.
 */
export function startListCandidates(
  athletes: readonly Athlete[],
  whose: readonly EventAthlete[] | string | undefined,
): Athlete[] {
  const present = athletes.filter(({ archived_at, deleted_at }) => !archived_at && !deleted_at);
  if (!whose || typeof whose === 'string') {
    return present.filter(({ is_guest, user_id }) => whose && !is_guest && `${user_id}` === whose);
  }
  const entered = new Set(whose.map(({ athlete_id }) => athlete_id));
  return present.filter(
    (athlete) => !athlete.is_guest || (isFromStartList(athlete) && entered.has(athlete.id)),
  );
}

/** One match for each row. Of several rows that name the same athlete, the best one counts. */
export function matchStartList(
  rows: readonly StartListRow[],
  candidates: readonly Athlete[],
  options: MatchOptions,
): StartListMatch[] {
  const index = indexCandidates(candidates);
  const doubtful = options.fuzzy ? findDoubtfulTimes(rows) : new Set();
  const hasYears = rows.some(({ birth_year }) => birth_year !== null);
  const matches = rows.map((row, place) => {
    const match = matchPrinted(row, index, options);
    const doubts: Record<Doubt, boolean | undefined> = {
      time: doubtful.has(place) || row.is_start_unsure,
      bib: row.is_bib_unsure,
      year: row.birth_year === null ? hasYears : match.status !== 'none' && match.score === 0,
    };
    return { ...match, doubts: (['time', 'bib', 'year'] as const).filter((each) => doubts[each]) };
  });
  const scores = new Map<string, number[]>();
  const athleteOf = ({ status, athlete_ids }: StartListMatch) =>
    status === 'exact' || status === 'likely' ? athlete_ids[0] : undefined;
  for (const match of matches) {
    const id = athleteOf(match);
    if (id !== undefined) scores.set(id, [...(scores.get(id) ?? []), match.score]);
  }
  return matches.map((match) => {
    const claims = scores.get(athleteOf(match) ?? '');
    if (!claims) return match;
    const best = Math.max(...claims);
    if (match.score < best) return noMatch;
    const isOnlyOne = claims.filter((score) => score === best).length === 1;
    return isOnlyOne ? match : { ...match, status: 'ambiguous' };
  });
}

/** Of a row by itself. */
export const matchStartListRow = (
  row: StartListRow,
  candidates: readonly Athlete[],
  options: MatchOptions,
): StartListMatch => matchStartList([row], candidates, options)[0]!;

function indexCandidates(athletes: readonly Athlete[]): CandidateIndex {
  const index: CandidateIndex = new Map();
  for (const { id, firstname, lastname, birth_date, gender } of athletes) {
    const names = printedForms(`${firstname ?? ''} ${lastname ?? ''}`);
    const year = /^\d{4}/.exec(birth_date ?? '')?.[0];
    const candidate = {
      id,
      names,
      keys: names.map(keyOf),
      letters: [`${firstname ?? ''} ${lastname ?? ''}`, `${lastname ?? ''} ${firstname ?? ''}`]
        .flatMap(printedForms)
        .map((words) => words.join('')),
      birthYear: year ? Number(year) : null,
      gender,
    };
    const { length } = names[0]!;
    const alike = index.get(length);
    if (alike) alike.push(candidate);
    else index.set(length, [candidate]);
  }
  return index;
}

const keyOf = (tokens: readonly string[]): string => [...tokens].sort().join(' ');

/** The nation may stick to the name, and the name in another script or a second starter may stand behind it. */
function matchPrinted(
  row: StartListRow,
  index: CandidateIndex,
  options: MatchOptions,
): Omit<StartListMatch, 'doubts'> {
  const match = matchWithIndex(row, index, options);
  if (match.status !== 'none') return match;
  const glued = options.fuzzy ? matchWithIndex(row, index, options, true) : match;
  if (glued.status !== 'none') return glued;
  const others = [row.name, row.club ?? ''].flatMap((text) => {
    const name = text.replace(/^[A-Z]{3} | [A-Z]{3}$/g, '');
    return name === row.name ? [] : matchWithIndex({ ...row, name }, index, options).athlete_ids;
  });
  if (others.length === 0) {
    if (!options.withOtherYears) return noMatch;
    return { ...matchWithIndex({ ...row, birth_year: null }, index, options), score: 0 };
  }
  const athlete_ids = [...new Set(others)].sort();
  const status = athlete_ids.length > 1 ? 'ambiguous' : 'likely';
  return { status, athlete_ids, score: 1, fuzzy: true };
}

/** A photo may lose or add a space, too: "DE LATOUR Jean". */
function matchWithIndex(
  { name, birth_year, category }: StartListRow,
  index: CandidateIndex,
  { fuzzy }: MatchOptions,
  hasOtherSpaces = false,
): Omit<StartListMatch, 'doubts'> {
  const names = printedForms(name);
  const { length } = names[0]!;
  if (length === 0) return noMatch;
  const keys = names.map(keyOf);
  const gender = genderOf(category);
  let best: (Candidate & { isSimilar: boolean })[] = [];
  let bestScore = 1;
  const letters = names[0]!.join('');
  const candidates = [...index].flatMap(([count, alike]) =>
    (count === length) === hasOtherSpaces ? [] : alike,
  );
  for (const candidate of candidates) {
    const hasYears = birth_year !== null && candidate.birthYear !== null;
    if (hasYears && birth_year !== candidate.birthYear) continue;
    if (gender && isOther(candidate.gender, gender)) continue;
    const isSimilar = hasOtherSpaces || !keys.some((key) => candidate.keys.includes(key));
    const fits = () =>
      hasOtherSpaces
        ? candidate.letters.some((known) => isSimilarWord(letters, known))
        : namesPairFuzzily(names, candidate.names);
    if (isSimilar && !(fuzzy && fits())) continue;
    const score = (isSimilar ? 1 : 2) + (hasYears ? 1 : 0);
    if (score < bestScore) continue;
    if (score > bestScore) best = [];
    best.push({ ...candidate, isSimilar });
    bestScore = score;
  }
  if (best.length === 0) return noMatch;
  return {
    status: best.length > 1 ? 'ambiguous' : bestScore === 3 ? 'exact' : 'likely',
    athlete_ids: best.map(({ id }) => id).sort(),
    score: bestScore,
    fuzzy: best.some(({ isSimilar }) => isSimilar),
  };
}

const namesPairFuzzily = (read: readonly string[][], known: readonly string[][]): boolean =>
  read.some((one) => known.some((other) => tokensPairFuzzily(one, other)));

/** "JW17" is a category of women, "D" of nobody knows whom. */
function genderOf(category: string | null): 'male' | 'female' | undefined {
  const letter = /^J?([MW])/.exec(category ?? '')?.[1];
  if (!letter) return undefined;
  return letter === 'M' ? 'male' : 'female';
}

const isOther = (gender: Athlete['gender'], wanted: 'male' | 'female') =>
  gender !== wanted && (gender === 'male' || gender === 'female');
