import { parseStartClock, secondsOfStarts } from '@/features/events/model/startClock';
import { median } from './ocrLines';
import type { StartListRow } from './startList';

/** So many rows around it tell whether a row fits. */
const NEIGHBOURS = 6;

interface Start {
  bib: number;
  seconds: number;
}

/** What the rows of a list have in common, and how many of its neighbours a row has to share it with. */
interface Order {
  agree: (one: Start, other: Start) => boolean;
  share: number;
}

/** Where bibs and times only rise, as in a pursuit. */
const rising: Order = {
  agree: (one, other) => (other.seconds - one.seconds) * (other.bib - one.bib) >= 0,
  share: 0.7,
};

/**
 * The places of rows whose bib and start time don't fit those beside them: one of the two was misread. None where
 * most rows would be in doubt: such a list has its own order.
 */
export function findDoubtfulTimes(rows: readonly StartListRow[]): ReadonlySet<number> {
  const clocks = rows.map(({ start_time }) => parseStartClock(start_time));
  // Where all start at once, or no time of day is known yet, the order of the rows tells as much.
  const isOneStart = new Set(rows.map(({ start_time }) => start_time)).size === 1;
  const seconds = isOneStart ? rows.map((_, place) => place) : secondsOfStarts(clocks);
  const starts = rows.map(({ bib }, place) => startOf(bib, seconds[place]!));
  // Where bibs were drawn, the times still grow from row to row; no bib comes twice, and none is far from all others.
  const isOdd = oddBibsOf(starts);
  const byPlace = starts.map((start, place) =>
    start && !isOdd(start.bib, place) ? { ...start, bib: place } : null,
  );
  for (const list of [starts, byPlace]) {
    for (const order of [evenOrderOf(list.filter((start) => start !== null)), rising]) {
      const doubtful = list.flatMap((start, index) =>
        fits(start, neighboursOf(list, index), order) ? [] : index,
      );
      if (doubtful.length * 2 < rows.length) return new Set(doubtful);
    }
  }
  return new Set();
}

/** Whether a drawn bib was misread: a photo easily leaves 5 of 35. */
function oddBibsOf(starts: readonly (Start | null)[]): (bib: number, place: number) => boolean {
  const bibs = starts.flatMap((start) => start?.bib ?? []).sort((one, other) => one - other);
  const gap = Math.max(1, median(bibs.slice(1).map((bib, index) => bib - bibs[index]!)));
  const digits = (bib: number) => String(bib).length;
  const isFar = (bib: number, others: readonly number[], gaps: number) =>
    others.every((other) => other === bib || Math.abs(other - bib) > gaps * gap);
  return (bib, place) => {
    if (bibs.filter((other) => other === bib).length > 1 || isFar(bib, bibs, 10)) return true;
    // Several that lost a digit are near each other, but far from most of those around them on the list.
    const isOther = (other: number) => digits(other) !== digits(bib);
    const around = neighboursOf(starts, place).flatMap((start) => start?.bib ?? []);
    return around.filter(isOther).length * 2 > around.length && isFar(bib, bibs.filter(isOther), 5);
  };
}

const startOf = (bib: string | null, seconds: number | null): Start | null =>
  bib === null || seconds === null ? null : { bib: Number(bib), seconds };

/** From bib to bib the time grows by one interval; breaks between races don't matter. */
function evenOrderOf(starts: readonly Start[]): Order {
  const intervals = starts
    .slice(1)
    .map(
      ({ bib, seconds }, index) => (seconds - starts[index]!.seconds) / (bib - starts[index]!.bib),
    )
    .sort((one, other) => one - other);
  const usual = intervals[Math.floor(intervals.length / 2)] ?? 0;
  return {
    agree: (one, other) => other.seconds - one.seconds === usual * (other.bib - one.bib),
    share: 0.5,
  };
}

function neighboursOf(starts: readonly (Start | null)[], index: number) {
  const last = Math.max(0, starts.length - 1 - NEIGHBOURS);
  const from = Math.min(Math.max(0, index - NEIGHBOURS / 2), last);
  return starts.slice(from, from + NEIGHBOURS + 1).filter((_, place) => from + place !== index);
}

function fits(start: Start | null, others: readonly (Start | null)[], { agree, share }: Order) {
  if (!start) return false;
  const known = others.filter((other) => other !== null);
  return known.filter((other) => agree(start, other)).length >= share * known.length;
}
