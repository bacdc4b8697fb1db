import {
  DEFAULT_STANCE_FILTER,
  type StanceFilter,
  shotsInStance,
  stanceOfSession,
  stanceSessionTotals,
} from '@/features/shooting/model/sessionStance';
import type {
  ShootingSession,
  ShootingSessionType,
} from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { percentage } from '@/features/shooting/model/targetGeometry';
import { toDateString } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import { snapToWeekStart } from '@/shared/weeks';
import { DEFAULT_SESSION_TYPES, type SessionTypeSelection } from './sessionTypes';
import {
  DEFAULT_STATS_PERIOD,
  getStatsDateRange,
  isInPreviousStatsWindow,
  isInStatsWindow,
  type StatsPeriod,
} from './statsPeriod';
import type { Tally } from './Tally';
import { SHOT_POSITIONS, type ShotPosition, tallyShootings } from './tallyShootings';

export interface StatsFilter {
  period: StatsPeriod;
  types: SessionTypeSelection;
  stance: StanceFilter;
}

export const DEFAULT_STATS_FILTER: StatsFilter = {
  period: DEFAULT_STATS_PERIOD,
  types: DEFAULT_SESSION_TYPES,
  stance: DEFAULT_STANCE_FILTER,
};

/** A session with its own shots, without removed ones. */
export interface Shooting {
  session: ShootingSession;
  shots: readonly Shot[];
}

/** Accuracies are percent, not rounded, and 0 without shots. */
export interface PeriodFigures {
  totalSessions: number;
  totalShots: number;
  totalHits: number;
  overallAccuracy: number;
  proneAccuracy: number;
  standingAccuracy: number;
  trainingAccuracy: number;
  zeroingAccuracy: number;
  raceAccuracy: number;
  /** Of recorded shots alone: a board doesn't tell which shot missed. */
  shotPositionStats: { position: ShotPosition; total: number; hits: number; accuracy: number }[];
}

/** A week or a month in which something was shot. */
export interface TrendPoint {
  /** The Monday, or the month as "YYYY-MM". */
  date: string;
  /** Whole percent. */
  accuracy: number;
  sessions: number;
}

export interface AthleteStats {
  /** To which all of this belongs. */
  filter: StatsFilter;
  /** Of the period, oldest first, in every stance. */
  sessions: ShootingSession[];
  /** Theirs in the stance, in their order, also those that lie on boards. */
  shots: Shot[];
  /** Null without sessions. */
  current: PeriodFigures | null;
  previous: PeriodFigures | null;
  trend: TrendPoint[];
  previousTrend: TrendPoint[];
  /** Sessions that another filter would show. */
  hidden: { total: number; byType: Record<ShootingSessionType, number>; outsidePeriod: number };
}

/** Of one athlete's sessions, oldest first. */
export function athleteStats(
  all: readonly Shooting[],
  filter: StatsFilter,
  today = toDateString(new Date()),
): AthleteStats {
  const { period, types, stance } = filter;
  const range = getStatsDateRange(period, undefined, today);
  const interval = period === '1month' || period === '3months' ? 'week' : 'month';
  const current: Shooting[] = [];
  const previous: Shooting[] = [];
  const hidden = { total: 0, byType: { race: 0, training: 0, zeroing: 0 }, outsidePeriod: 0 };
  for (const each of all) {
    const { type, session_date } = each.session;
    const isCurrent = isInStatsWindow(session_date, range);
    if (types[type]) {
      if (isCurrent) current.push(each);
      else hidden.outsidePeriod += 1;
      if (isInPreviousStatsWindow(session_date, range)) previous.push(each);
    } else if (isCurrent) hidden.byType[type] += 1;
  }
  const { byType, outsidePeriod } = hidden;
  hidden.total = outsidePeriod + byType.race + byType.training + byType.zeroing;
  return {
    filter,
    sessions: current.map(({ session }) => session),
    shots: current.flatMap(({ session, shots }) =>
      shotsInStance(shots, stance, stanceOfSession(session, shots)),
    ),
    current: periodFigures(current, stance),
    previous: periodFigures(previous, stance),
    trend: accuracyTrend(current, interval, stance),
    previousTrend: accuracyTrend(previous, interval, stance),
    hidden,
  };
}

function periodFigures(sessions: readonly Shooting[], filter: StanceFilter): PeriodFigures | null {
  if (sessions.length === 0) return null;
  const { all, stances, types, positions, totalSessions } = tallyShootings(sessions, filter);
  const accuracyOf = ({ hits, shots }: Tally) => percentage(hits, shots);
  return {
    totalSessions,
    totalShots: all.shots,
    totalHits: all.hits,
    overallAccuracy: accuracyOf(all),
    proneAccuracy: accuracyOf(stances.prone),
    standingAccuracy: accuracyOf(stances.standing),
    trainingAccuracy: accuracyOf(types.training),
    zeroingAccuracy: accuracyOf(types.zeroing),
    raceAccuracy: accuracyOf(types.race),
    shotPositionStats: positions.map((tally, index) => ({
      position: SHOT_POSITIONS[index]!,
      total: tally.shots,
      hits: tally.hits,
      accuracy: accuracyOf(tally),
    })),
  };
}

/** Of sessions that begin with the oldest. */
export function accuracyTrend(
  sessions: readonly Shooting[],
  interval: 'week' | 'month',
  stance: StanceFilter,
): TrendPoint[] {
  const buckets = new Map<string, { sessions: number; shots: number; hits: number }>();
  for (const { session, shots } of sessions) {
    const day = session.session_date;
    const date = interval === 'week' ? snapToWeekStart(day, 'monday') : day.slice(0, 7);
    const bucket = buckets.get(date) ?? { sessions: 0, shots: 0, hits: 0 };
    const totals = stanceSessionTotals(session, shots, stance);
    buckets.set(date, {
      sessions: bucket.sessions + 1,
      shots: bucket.shots + totals.shots,
      hits: bucket.hits + totals.hits,
    });
  }
  return [...buckets].flatMap(([date, { sessions: count, shots, hits }]) =>
    shots === 0 ? [] : { date, accuracy: rounded(percentage(hits, shots)), sessions: count },
  );
}

/** Not rounded. */
export function missesPerSession(figures: PeriodFigures | null): number {
  if (!figures || figures.totalSessions === 0) return 0;
  return (figures.totalShots - figures.totalHits) / figures.totalSessions;
}
