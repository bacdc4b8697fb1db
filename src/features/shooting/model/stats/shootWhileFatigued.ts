import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import type {
  ShootingSession,
  ShootingSessionType,
} from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { countHits, percentage } from '@/features/shooting/model/targetGeometry';
import { type DailyTss, tsbSeries } from '@/features/trainingload/model/trainingLoad';
import { parseDate } from '@/shared/days';
import { groupBy } from '@/shared/groupBy';
import { mean, standardDeviation } from '@/shared/mean';
import { rounded } from '@/shared/rounded';

/** Form above the one is fresh, below the other fatigued. */
export const FRESH_TSB = 5;
export const FATIGUED_TSB = -10;
export const MIN_CORRELATION_SESSIONS = 6;

const countedTypes: readonly ShootingSessionType[] = ['training', 'race'];

export const FORM_BANDS = ['fresh', 'neutral', 'fatigued'] as const;
type FormBand = (typeof FORM_BANDS)[number];

/** One session. Accuracies are percent with one decimal. */
export interface FatiguePoint {
  sessionId: string;
  date: string;
  accuracy: number;
  shots: number;
  /** The form of its day. */
  tsb: number;
  band: FormBand;
}

export interface FormBandTotals {
  sessions: number;
  shots: number;
  hits: number;
  /** Null without shots. */
  accuracy: number | null;
}

export interface FatigueAnalysis {
  points: FatiguePoint[];
  bands: Record<FormBand, FormBandTotals>;
  /** Between form and accuracy, -1..1. */
  correlation: number | null;
  freshMinusFatigued: number | null;
}

export function tsbBand(tsb: number): FormBand {
  if (tsb > FRESH_TSB) return 'fresh';
  return tsb < FATIGUED_TSB ? 'fatigued' : 'neutral';
}

/**
 * One athlete's accuracy by the form of the day. Zeroings are no measure, and boards take no part. Without any
 * load in the diary there is nothing to tell.
 */
export function computeShootWhileFatigued(
  dailyTss: DailyTss,
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
): FatigueAnalysis {
  const live = shots.filter(({ deleted_at }) => !deleted_at);
  const shotsOf = groupBy(live, ({ shooting_session_id }) => shooting_session_id);
  const formOf = formByDay(dailyTss);
  const judged = filterLiveSessions(dailyTss.size > 0 ? sessions : []).flatMap((session) => {
    const own = shotsOf.get(session.id);
    // Some dates go on with a time.
    const tsb = formOf(String(session.session_date).slice(0, 10));
    if (!own || tsb === undefined || !countedTypes.includes(session.type)) return [];
    const hits = countHits(own, session.stance);
    const point: FatiguePoint = {
      sessionId: session.id,
      date: session.session_date,
      accuracy: accuracyOf(hits, own.length),
      shots: own.length,
      tsb,
      band: tsbBand(tsb),
    };
    return { point, hits };
  });

  const totalsOf = (band: FormBand): FormBandTotals => {
    const own = judged.filter(({ point }) => point.band === band);
    const shots = own.reduce((sum, { point }) => sum + point.shots, 0);
    const hits = own.reduce((sum, each) => sum + each.hits, 0);
    const accuracy = shots === 0 ? null : accuracyOf(hits, shots);
    return { sessions: own.length, shots, hits, accuracy };
  };
  const points = judged.map(({ point }) => point);
  const bands = {
    fresh: totalsOf('fresh'),
    neutral: totalsOf('neutral'),
    fatigued: totalsOf('fatigued'),
  };
  const [fresh, fatigued] = [bands.fresh.accuracy, bands.fatigued.accuracy];
  return {
    points,
    bands,
    correlation: points.length < MIN_CORRELATION_SESSIONS ? null : correlationOf(points),
    freshMinusFatigued: fresh === null || fatigued === null ? null : rounded(fresh - fatigued, 10),
  };
}

const accuracyOf = (hits: number, shots: number) => rounded(percentage(hits, shots), 10);

/** Nothing for what is no day. A whole year at once costs hardly more than some of its days. */
function formByDay(dailyTss: DailyTss): (day: string) => number | undefined {
  const years = new Map<string, ReadonlyMap<string, number>>();
  return (day) => {
    const year = day.slice(0, 4);
    let forms = years.get(year);
    if (!forms) {
      const ofYear = tsbSeries(dailyTss, 366, parseDate(`${year}-12-31`));
      forms = new Map(ofYear.map(({ date, tsb }) => [date, tsb]));
      years.set(year, forms);
    }
    return forms.get(day);
  };
}

/** By Pearson; null where all forms or all accuracies are the same. */
function correlationOf(points: readonly FatiguePoint[]): number | null {
  const forms = points.map(({ tsb }) => tsb);
  const accuracies = points.map(({ accuracy }) => accuracy);
  if (new Set(forms).size === 1 || new Set(accuracies).size === 1) return null;
  const [usualForm, usualAccuracy] = [mean(forms), mean(accuracies)];
  const shared = mean(
    points.map(({ tsb, accuracy }) => (tsb - usualForm) * (accuracy - usualAccuracy)),
  );
  return rounded(shared / (standardDeviation(forms) * standardDeviation(accuracies)), 100);
}
