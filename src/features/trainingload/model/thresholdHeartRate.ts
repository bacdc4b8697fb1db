import type { Athlete } from '@/features/athletes/model/athlete';
import { isDayKey, toDateString } from '@/shared/days';
import { calculateMaxHR } from './heartRateLimits';
import type { HrZoneSettings, ZoneHistoryEntry } from './hrZoneSettings';

/** Changes that an athlete's settings remember. */
const ZONE_HISTORY_MAX = 24;
const THRESHOLD_SHARE = 0.9;

export interface ThresholdEstimate {
  /** Beats per minute, not rounded. */
  hr: number | null;
  source: 'zones' | 'manual' | 'measured' | 'age' | 'history' | null;
}

/** The threshold heart rate of a day. */
export type ThresholdResolver = (day: string) => number | null;

type MaybeAthlete = Pick<Athlete, 'birth_date' | 'hr_zone_settings'> | null | undefined;

/** By the current settings, else by the age. */
export function deriveThresholdWithSource(
  athlete: MaybeAthlete,
  now = new Date(),
): ThresholdEstimate {
  const { max_hr_source, manual_max_hr, zone4_max } = athlete?.hr_zone_settings ?? {};
  const isOwn = max_hr_source === 'manual' || max_hr_source === 'measured';
  if (zone4_max && zone4_max > 0) return { hr: zone4_max, source: isOwn ? max_hr_source : 'zones' };
  if (isOwn && manual_max_hr) return { hr: THRESHOLD_SHARE * manual_max_hr, source: max_hr_source };
  const predicted = calculateMaxHR(athlete?.birth_date, now);
  return predicted === null
    ? { hr: null, source: null }
    : { hr: THRESHOLD_SHARE * predicted, source: 'age' };
}

export function deriveThresholdHr(athlete: MaybeAthlete): number | null {
  return deriveThresholdWithSource(athlete).hr;
}

const inOrder = (history: readonly ZoneHistoryEntry[]) =>
  [...history].sort((a, b) => (a.until < b.until ? -1 : 1));

/** Oldest first. */
function historyOf(athlete: MaybeAthlete): ZoneHistoryEntry[] {
  const history: unknown = athlete?.hr_zone_settings?.zone_history;
  const entries: ZoneHistoryEntry[] = Array.isArray(history) ? history : [];
  return inOrder(entries.filter((entry) => isDayKey(entry?.until)));
}

/** Days before a change of the zones keep the threshold that held then. */
export function deriveThresholdOn(
  athlete: MaybeAthlete,
  day: string | null | undefined,
  now = new Date(),
): ThresholdEstimate {
  const past = day && historyOf(athlete).find(({ until }) => until > day);
  if (past) return { hr: past.threshold_hr ?? null, source: 'history' };
  return deriveThresholdWithSource(athlete, now);
}

/** Looks each day up once. */
export function thresholdResolverFor(athlete: MaybeAthlete, now = new Date()): ThresholdResolver {
  const known = new Map<string, number | null>();
  return (day) => {
    if (!known.has(day)) known.set(day, deriveThresholdOn(athlete, day, now).hr);
    return known.get(day) ?? null;
  };
}

/** The settings to save: with the threshold that held for the days before `until`. */
export function stampZoneChange(
  athlete: MaybeAthlete,
  settings: HrZoneSettings,
  until = toDateString(new Date()),
): HrZoneSettings {
  const before = deriveThresholdWithSource(athlete).hr;
  const { birth_date } = athlete ?? {};
  const after = deriveThresholdWithSource({ birth_date, hr_zone_settings: settings }).hr;
  const history = historyOf(athlete);
  // Of several changes on one day, only the first replaces a threshold that anybody trained by.
  const isNew = before !== after && !history.some((entry) => entry.until === until);
  const zone_history = isNew
    ? inOrder([...history, { until, threshold_hr: before }]).slice(-ZONE_HISTORY_MAX)
    : history;
  return { ...settings, effective_from: until, zone_history };
}
