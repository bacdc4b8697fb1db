import type { Athlete } from '@/features/athletes/model/athlete';
import { type ShotTotals, sessionTotals } from '@/features/shooting/model/dryFireBoard';
import { stanceSessionTotals } from '@/features/shooting/model/sessionStance';
import { Tally } from '@/features/shooting/model/stats/Tally';
import { percentage } from '@/features/shooting/model/targetGeometry';
import type { AccuracyTrend } from '@/features/teams/model/teamReports';
import { addDays, lastNDayKeys, parseDate, toDateString } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import type { SessionWithShots } from '../documents/readEventDay';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

/** "This month" and "this week" are the last days, today with them. */
export const MONTH_DAYS = 30;
export const WEEK_DAYS = 7;

/** With fewer shots an accuracy is compared with no other. */
const COMPARED_SHOTS = 20;
/** Percentage points. */
const TREND_CHANGE = 3;

/** What one session came to. */
export interface Shooting {
  athleteId: string;
  day: string;
  all: ShotTotals;
  prone: ShotTotals;
  standing: ShotTotals;
}

/** The first of the n days that end today. */
export const firstOfDays = (n: number, today: string) =>
  toDateString(addDays(parseDate(today), 1 - n));

/** Those of the last days. */
export async function readShootings(
  sight: Sight,
  athleteIds: readonly string[],
  days: number,
  today: string,
): Promise<Shooting[]> {
  const sessions = await readRecords<SessionWithShots>(sight, {
    type: 'shooting_session',
    athleteIds,
    from: firstOfDays(days, today),
    to: today,
  });
  return sessions.map(shootingOf);
}

export function shootingOf(session: SessionWithShots): Shooting {
  const shots = session.shots ?? [];
  return {
    athleteId: session.athlete_id,
    day: session.session_date.slice(0, 10),
    all: sessionTotals(session, shots),
    prone: stanceSessionTotals(session, shots, 'prone'),
    standing: stanceSessionTotals(session, shots, 'standing'),
  };
}

export function tallyOf(
  shootings: readonly Shooting[],
  stance: 'all' | 'prone' | 'standing' = 'all',
): Tally {
  const tally = new Tally();
  for (const { [stance]: own } of shootings) tally.add(own.hits, own.shots);
  return tally;
}

/** With one decimal; null without shots. */
export const preciseAccuracy = ({ hits, shots }: Pick<Tally, 'hits' | 'shots'>) =>
  shots === 0 ? null : rounded(percentage(hits, shots), 10);

/** In percentage points, 0 while either rests on too few shots. */
export function accuracyChange(before: Tally, now: Tally): number {
  if (before.shots < COMPARED_SHOTS || now.shots < COMPARED_SHOTS) return 0;
  return rounded(percentage(now.hits, now.shots) - percentage(before.hits, before.shots), 10);
}

/** An athlete's shooting in a period, and in the one before it. */
export interface AthleteShooting {
  athlete: Athlete;
  sessions: number;
  now: Tally;
  before: Tally;
  /** Of the period. */
  prone: Tally;
  standing: Tally;
  trend: AccuracyTrend;
  /** Undefined without a session in both periods. */
  lastDay: string | undefined;
}

/** In the order of the athletes. The shootings are those of twice as many days. */
export function shootingByAthlete(
  athletes: readonly Athlete[],
  shootings: readonly Shooting[],
  days: number,
  today: string,
): AthleteShooting[] {
  const from = firstOfDays(days, today);
  const byAthlete = Map.groupBy(shootings, ({ athleteId }) => athleteId);
  return athletes.map((athlete) => {
    const all = byAthlete.get(athlete.id) ?? [];
    const current = all.filter(({ day }) => day >= from);
    const now = tallyOf(current);
    const before = tallyOf(all.filter(({ day }) => day < from));
    const change = accuracyChange(before, now);
    return {
      athlete,
      sessions: current.length,
      now,
      before,
      prone: tallyOf(current, 'prone'),
      standing: tallyOf(current, 'standing'),
      trend: change >= TREND_CHANGE ? 'up' : change <= -TREND_CHANGE ? 'down' : 'stable',
      lastDay: all
        .map(({ day }) => day)
        .sort()
        .at(-1),
    };
  });
}

/** Whoever shot in the period, the most accurate first; of equals the first of the list. */
export function leaders(
  list: readonly AthleteShooting[],
  accuracyOf: (tally: Tally) => number | null,
) {
  return list
    .flatMap((each) => {
      const accuracy = accuracyOf(each.now);
      return accuracy === null ? [] : { ...each, accuracy };
    })
    .sort((one, other) => other.accuracy - one.accuracy)
    .map((each, index) => ({ ...each, rank: index + 1 }));
}

/**
 * Spans of seven days, oldest first, of which the last one ends today: a calendar week would be empty on its
 * Monday. The oldest keeps to the period, and may be a little shorter.
 */
export function weeksOf(days: number, today: string): string[][] {
  const keys = lastNDayKeys(days, parseDate(today));
  const weeks = Math.round(days / WEEK_DAYS);
  return Array.from({ length: weeks }, (_, index) => {
    const end = days - (weeks - 1 - index) * WEEK_DAYS;
    return keys.slice(Math.max(0, end - WEEK_DAYS), end);
  });
}

/** The shootings of each of the weeks. */
export function weekly(
  shootings: readonly Shooting[],
  days: number,
  today: string,
): { firstDay: string; shootings: Shooting[] }[] {
  return weeksOf(days, today).map((week) => ({
    firstDay: week[0]!,
    shootings: shootings.filter(({ day }) => week[0]! <= day && day <= week.at(-1)!),
  }));
}
