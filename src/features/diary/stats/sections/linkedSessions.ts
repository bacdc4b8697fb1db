import { boardTotals, scorableShots } from '@/features/shooting/model/dryFireBoard';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import { effectiveStance, isShotHit } from '@/features/shooting/model/targetGeometry';
import type { StatsDateRange } from '@/features/trainingload/model/statsPeriod';
import type { DiaryEntry } from '../../model/diaryEntry';

type StanceTotals = Record<Stance, { hits: number; shots: number }>;

interface AccuracyDay {
  date: string;
  totals: StanceTotals;
}

/** Those that the entries of the period name, whatever day they were shot on. */
export function linkedSessions(
  entries: readonly DiaryEntry[],
  { start, end }: Pick<StatsDateRange, 'start' | 'end'>,
  sessions: readonly ShootingSession[],
): ShootingSession[] {
  const linked = new Set(
    entries
      .filter(({ entry_date }) => start <= entry_date && entry_date <= end)
      .flatMap(({ shooting_session_ids }) => shooting_session_ids ?? []),
  );
  return sessions.filter(({ id }) => linked.has(id));
}

/** Oldest day first; without the days on which nothing was shot. */
export function totalsByDay(
  sessions: readonly ShootingSession[],
  shotsOf: (sessionId: string) => readonly Shot[],
): AccuracyDay[] {
  const days = new Map<string, StanceTotals>();
  for (const { id, session_date, stance, dry_fire_results } of sessions) {
    const date = session_date.slice(0, 10);
    const totals = days.get(date) ?? noShots();
    days.set(date, totals);
    const count = (shotIn: Stance, hits: number, shots: number) => {
      totals[shotIn].hits += hits;
      totals[shotIn].shots += shots;
    };
    const shots = shotsOf(id);
    for (const shot of scorableShots(shots, dry_fire_results)) {
      count(effectiveStance(shot.stance, stance), Number(isShotHit(shot, stance)), 1);
    }
    const board = boardTotals(dry_fire_results, shots);
    count(effectiveStance(stance), board.hits, board.shots);
  }
  return [...days]
    .map(([date, totals]) => ({ date, totals }))
    .filter(({ totals }) => totals.prone.shots + totals.standing.shots > 0)
    .sort((a, b) => (a.date < b.date ? -1 : 1));
}

export function sumOfDays(days: readonly AccuracyDay[]): StanceTotals {
  const sum = noShots();
  for (const { totals } of days) {
    for (const stance of ['prone', 'standing'] as const) {
      sum[stance].hits += totals[stance].hits;
      sum[stance].shots += totals[stance].shots;
    }
  }
  return sum;
}

const noShots = (): StanceTotals => ({
  prone: { hits: 0, shots: 0 },
  standing: { hits: 0, shots: 0 },
});
