import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { toDateString } from '@/shared/days';
import { mean } from '@/shared/mean';
import { analyzeFirstShotByStance, analyzeRhythmByStance } from './rhythm';
import { shotToShot, splitsOf, type TimedShot, uninterrupted } from './timedShots';

const DAY_MS = 86_400_000;
const MIN_SESSIONS = 5;
const MIN_RECENT_SESSIONS = 3;
/** Smaller changes are none: rhythm points, and milliseconds. */
const RHYTHM_CHANGE = 5;
const SPLIT_CHANGE_MS = 50;

export interface WeeklyTiming {
  /** "W1" is the oldest, "W4" ends now. */
  week: string;
  avgMs: number;
  rhythmScore: number;
  sessions: number;
}

/** The last 30 days against the 30 before them. */
export interface TimingProgress {
  /** Milliseconds; below 0 is faster. */
  avgSplitChange: number;
  /** Rhythm points. */
  consistencyChange: number;
  /** Milliseconds; above 0 is slower. */
  firstShotChange: number;
  trend: 'improving' | 'declining' | 'stable';
  weeklyData: WeeklyTiming[];
}

export function analyzeTimingProgress(
  sessions: readonly ShootingSession[],
  rows: readonly TimedShot[],
  now = new Date(),
): TimingProgress | null {
  const today = toDateString(now);
  /** Days are midnights in UTC, so that today may still be to come in the east. */
  const daysAgo = ({ session_date }: ShootingSession) => {
    const ago = (now.getTime() - Date.parse(session_date)) / DAY_MS;
    return session_date.slice(0, 10) === today ? Math.max(0, ago) : ago;
  };
  const ages = sessions.map((session) => ({ id: session.id, daysAgo: daysAgo(session) }));
  const recent = ages.filter((session) => session.daysAgo <= 30);
  if (sessions.length < MIN_SESSIONS || recent.length < MIN_RECENT_SESSIONS) return null;
  const earlier = ages.filter((session) => session.daysAgo > 30 && session.daysAgo <= 60);

  const [current, previous] = [figuresOf(recent, rows), figuresOf(earlier, rows)];
  const avgSplitChange = previous.avgMs > 0 ? current.avgMs - previous.avgMs : 0;
  const consistencyChange =
    previous.rhythmScore > 0 ? current.rhythmScore - previous.rhythmScore : 0;
  const ups = Number(consistencyChange > RHYTHM_CHANGE) + Number(avgSplitChange < -SPLIT_CHANGE_MS);
  const downs =
    Number(consistencyChange < -RHYTHM_CHANGE) + Number(avgSplitChange > SPLIT_CHANGE_MS);
  return {
    avgSplitChange,
    consistencyChange,
    firstShotChange: firstShotChange(current.rows, previous.rows),
    trend: ups > downs ? 'improving' : downs > ups ? 'declining' : 'stable',
    weeklyData: [4, 3, 2, 1].map((week) => {
      // Today's first moment still belongs to the last seven days.
      const ofWeek = ages.filter(
        ({ daysAgo }) => daysAgo >= 0 && Math.max(1, Math.ceil(daysAgo / 7)) === week,
      );
      const { avgMs, rhythmScore } = figuresOf(ofWeek, rows);
      return { week: `W${5 - week}`, avgMs, rhythmScore, sessions: ofWeek.length };
    }),
  };
}

function figuresOf(sessions: readonly { id: string }[], allRows: readonly TimedShot[]) {
  const ids = new Set(sessions.map(({ id }) => id));
  const rows = allRows.filter(({ sessionId }) => ids.has(sessionId));
  const scored = analyzeRhythmByStance(rows).flatMap(({ n, rhythm }) =>
    rhythm ? { value: rhythm.rhythmScore, weight: n } : [],
  );
  return {
    rows,
    avgMs: mean(splitsOf(uninterrupted(shotToShot(rows)))),
    rhythmScore: weightedMean(scored),
  };
}

/** Stances that only one of the two has tell of no change. */
function firstShotChange(current: readonly TimedShot[], previous: readonly TimedShot[]): number {
  const before = new Map(
    analyzeFirstShotByStance(previous).map(({ stance, firstShot }) => [stance, firstShot]),
  );
  return weightedMean(
    analyzeFirstShotByStance(current).flatMap(({ stance, n, firstShot }) => {
      const earlier = before.get(stance);
      return firstShot && earlier ? { value: firstShot.avgMs - earlier.avgMs, weight: n } : [];
    }),
  );
}

/** 0 of no values. */
function weightedMean(values: readonly { value: number; weight: number }[]): number {
  const weights = values.reduce((sum, { weight }) => sum + weight, 0);
  return weights === 0
    ? 0
    : values.reduce((sum, { value, weight }) => sum + value * weight, 0) / weights;
}
