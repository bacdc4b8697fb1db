import type { TFunction } from 'i18next';
import type { TextKey } from '@/i18n/textKey';
import type { DisplayTone } from '../model/displayTone';
import type {
  CoachBoard,
  CoachBoardAttention,
  CoachBoardRow,
  ReasonCode,
  Signal,
  SignalCode,
  SignalShape,
} from '../model/readinessBoard';

export const SIGNAL_LABEL_KEYS = {
  rest: 'coachBoard.signalRest',
  caution: 'coachBoard.signalCaution',
  ready: 'coachBoard.signalReady',
  fatigued: 'coachBoard.signalFatigued',
  fresh: 'coachBoard.signalFresh',
  neutral: 'coachBoard.signalNeutral',
  inactive: 'coachBoard.signalInactive',
  quiet: 'coachBoard.signalQuiet',
  active: 'coachBoard.signalActive',
  no_data: 'coachBoard.signalNoData',
  away: 'availability.states.away',
  injured: 'availability.states.injured',
  ill: 'availability.states.ill',
  unavailable: 'availability.states.unavailable',
} as const satisfies Record<SignalCode, TextKey>;

export const REASON_LABEL_KEYS = {
  overtraining: 'coachBoard.reasonOvertraining',
  soreness_streak: 'coachBoard.reasonSorenessStreak',
  low_recovery: 'coachBoard.reasonLowRecovery',
  fatigued: 'coachBoard.reasonFatigued',
  behind_on_plan: 'coachBoard.reasonBehindOnPlan',
  no_diary_7d: 'coachBoard.reasonNoDiary',
  no_check_in_3d: 'coachBoard.reasonNoCheckIn',
} as const satisfies Record<ReasonCode, TextKey>;

export const SIGNAL_SHAPES: Record<SignalShape, string> = {
  circle: '●',
  tri: '▲',
  square: '■',
  diamond: '◆',
};

const tones: Record<string, DisplayTone> = { pos: 'positive', warn: 'warning', crit: 'critical' };

export const signalTone = (tone?: string | null): DisplayTone => tones[tone ?? ''] ?? 'muted';

/** Undefined for a code that a newer server has made up. */
const known = <Value>(table: Record<string, Value>, code: string): Value | undefined =>
  Object.hasOwn(table, code) ? table[code] : undefined;

export function signalLabel(code: SignalCode, t: TFunction): string {
  const key = known<TextKey>(SIGNAL_LABEL_KEYS, code);
  return key ? t(key) : '';
}

/** "▲ Caution". */
export function signalText({ shape, label_code }: Signal, t: TFunction): string {
  return [known(SIGNAL_SHAPES, shape), signalLabel(label_code, t)].filter(Boolean).join(' ');
}

/** Why an athlete needs attention. */
export function reasonText({ reason_codes, label_code }: CoachBoardAttention, t: TFunction) {
  const keys = reason_codes.flatMap((code) => known<TextKey>(REASON_LABEL_KEYS, code) ?? []);
  return keys.map((key) => t(key)).join(' · ') || signalLabel(label_code, t);
}

/** Takes the days as `count`; null where there never was a session. */
export function recencyKey(days: number | null | undefined) {
  if (days == null) return null;
  if (days <= 0) return 'coachBoard.recencyToday';
  return days === 1 ? 'coachBoard.recencyYesterday' : 'coachBoard.recencyDays';
}

export function recencyText(days: number | null, t: TFunction): string {
  const key = recencyKey(days);
  return key ? t(key, { count: days ?? 0 }) : '';
}

/** What stands beside an athlete's signal. */
export function signalDetails(row: CoachBoardRow, t: TFunction): string[] {
  const { accuracy_30d: accuracy, days_since_session: days } = row;
  return [
    accuracy === null ? '' : t('coachBoard.accuracyShort', { value: accuracy }),
    recencyText(days, t),
  ].filter(Boolean);
}

export const indexRowsByAthlete = (board?: CoachBoard | null): Map<string, CoachBoardRow> =>
  new Map(board?.rows?.map((row) => [row.athlete_id, row]));
