import type { StartListMatch } from './matchStartList';

/** What the coach decided about a row of the list. */
export interface RowChoice {
  isSelected: boolean;
  athleteId: string | null;
}

/** By the row's place in the list, each with the match it was made for. */
export type RowChoices = ReadonlyMap<number, RowChoice & { match: string }>;

const signatureOf = ({ status, athlete_ids, fuzzy }: StartListMatch): string =>
  [status, athlete_ids.join(), fuzzy].join('|');

/** Sure matches are selected from the start. A choice made for another match no longer counts. */
export function choiceOf(match: StartListMatch, index: number, choices: RowChoices): RowChoice {
  const made = choices.get(index);
  if (made?.match === signatureOf(match)) return made;
  const isFound = match.status === 'exact' || match.status === 'likely';
  return {
    isSelected: isFound && !match.fuzzy && match.doubts.length === 0,
    athleteId: isFound ? match.athlete_ids[0]! : null,
  };
}

export function withChoice(
  choices: RowChoices,
  match: StartListMatch,
  index: number,
  choice: RowChoice,
): RowChoices {
  return new Map(choices).set(index, { ...choice, match: signatureOf(match) });
}

/** The row that each athlete is taken from. */
export function claimsOf(matches: readonly StartListMatch[], choices: RowChoices) {
  const claims = new Map<string, number>();
  for (const [index, match] of matches.entries()) {
    const { isSelected, athleteId } = choiceOf(match, index, choices);
    if (isSelected && athleteId !== null) claims.set(athleteId, index);
  }
  return claims;
}
