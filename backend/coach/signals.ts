import type { AvailabilityState } from '@/features/health/model/availability';
import {
  type ReasonCode,
  type Signal,
  type SignalCode,
  signalOfAbsence,
} from '@/features/teams/model/readinessBoard';
import type { ReadinessState } from '@/features/teams/model/readinessHeatmap';
import { formStatus } from '../statistics/loadReports';

/** How an athlete is on one day, as far as the reader may know. */
export interface Condition {
  readiness: ReadinessState;
  /** Null without a training load. */
  form: number | null;
}

/** The same with what the athlete did lately; days are counted back from today, null without any. */
export interface Standing extends Condition {
  absence: AvailabilityState | null;
  lastSession: number | null;
  /** The same without those on which the athlete was away. */
  idle: number | null;
  /** Anything in the diary of the last weeks or months, as far as the form and the readiness rest on it. */
  lastWritten: number | null;
  /** Of the last check-ins, when there were enough of them within a week. */
  soreness: readonly (number | null | undefined)[];
  isBehindOnPlan: boolean;
  /** Null also for whoever isn't expected to write anything. */
  lastEntry: number | null;
  lastCheckIn: number | null;
}

export const MISSED_CHECK_IN_DAYS = 3;
const MISSED_DIARY_DAYS = 7;

const isOvertraining = ({ form }: Condition) => form !== null && form < -30;
const isWornOut = ({ readiness }: Condition) => readiness === 'rest';

/** What can't wait. */
export const isCritical = (condition: Condition) =>
  isOvertraining(condition) || isWornOut(condition);

/** What each of them says to do comes before what the others say. */
const conditionCodes = ['rest', 'fatigued', 'caution', 'ready', 'fresh', 'neutral'] as const;

export function signalOf(standing: Standing): Signal {
  const { absence, readiness, form, lastSession, lastWritten } = standing;
  if (absence) return signalOfAbsence(absence);
  const told = [readiness, form === null ? null : formStatus(form)];
  // Training that nobody wrote down looks like rest. Who never wrote any is known by their watch alone.
  const silentDays = lastWritten ?? lastSession ?? 0;
  const isSilent = silentDays >= MISSED_DIARY_DAYS;
  const code =
    conditionCodes.find(
      (each) => told.includes(each) && !(isSilent && looks[each].tone === 'pos'),
    ) ?? recencyCode(standing);
  return { ...looks[code], label_code: code };
}

function recencyCode({ lastSession, idle }: Standing) {
  if (lastSession === null || idle === null) return 'no_data';
  if (lastSession <= 7) return 'active';
  return idle <= 14 ? 'quiet' : 'inactive';
}

const [critical, warning, positive, muted] = [
  { tone: 'crit', shape: 'diamond' },
  { tone: 'warn', shape: 'tri' },
  { tone: 'pos', shape: 'circle' },
  { tone: 'muted', shape: 'square' },
] as const;

const looks: Record<Exclude<SignalCode, AvailabilityState>, Omit<Signal, 'label_code'>> = {
  rest: critical,
  fatigued: warning,
  caution: warning,
  ready: positive,
  fresh: positive,
  active: positive,
  neutral: muted,
  quiet: muted,
  inactive: muted,
  no_data: muted,
};

/** Why a coach should look after the athlete, the gravest first. */
export function reasonsOf(standing: Standing): ReasonCode[] {
  const { form, soreness, isBehindOnPlan, lastEntry, lastCheckIn } = standing;
  const isSore = soreness.length > 0 && soreness.every((rating) => (rating ?? 0) >= 4);
  const reasons: Record<ReasonCode, boolean> = {
    overtraining: isOvertraining(standing),
    low_recovery: isWornOut(standing),
    // A hard week alone is no alarm.
    fatigued: form !== null && form < -20 && !isOvertraining(standing),
    soreness_streak: isSore,
    behind_on_plan: isBehindOnPlan,
    no_diary_7d: lastEntry !== null && lastEntry >= MISSED_DIARY_DAYS,
    no_check_in_3d: lastCheckIn !== null && lastCheckIn >= MISSED_CHECK_IN_DAYS,
  };
  return (Object.keys(reasons) as ReasonCode[]).filter((code) => reasons[code]);
}

/** Nothing but silence. */
export const isOnlyQuiet = (reasons: readonly ReasonCode[]) =>
  reasons.every((code) => code === 'no_diary_7d' || code === 'no_check_in_3d');
