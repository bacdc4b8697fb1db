import type { FitnessMetric, MetricType } from '@/features/health/model/fitnessMetric';
import { meanOf } from '@/shared/mean';
import { rounded } from '@/shared/rounded';
import { endOfDay } from './metricWindows';

/** Spans of time, not calendar days. */
const DAY_MS = 86_400_000;
const RECENT_DAYS = 2;
const RESTING_HR_RISE = 7;
const HRV_FALL_PERCENT = 10;
const BREATHING_RISE = 3;
const BLOOD_OXYGEN_FLOOR = 94;

/** A text under "health.recovery.illness" with its number. */
type IllnessReason =
  | { key: 'rhrUp'; bpm: number }
  | { key: 'hrvDown'; pct: number }
  | { key: 'respUp'; breaths: number }
  | { key: 'spo2Low'; pct: number };

export interface IllnessSignal {
  level: 'none' | 'possible' | 'likely';
  /** Empty for "none". */
  reasons: IllnessReason[];
}

/** Whether the body seems to fight something, by the last two days against the weeks before. */
export function detectIllnessSignal(
  metrics: readonly FitnessMetric[],
  now = endOfDay(new Date()).getTime(),
): IllnessSignal {
  const values = (type: MetricType, fromDaysAgo: number, toDaysAgo: number) =>
    metrics
      .filter(({ metric_type }) => metric_type === type)
      .map(({ measured_at, value }) => ({ time: Date.parse(measured_at), value: Number(value) }))
      .filter(({ time }) => time >= now - fromDaysAgo * DAY_MS && time <= now - toDaysAgo * DAY_MS)
      .sort((a, b) => b.time - a.time)
      .map(({ value }) => value);
  const recent = (type: MetricType) => meanOf(values(type, RECENT_DAYS, 0));
  /** Whatever came after the instant counts, too. */
  const latest = (type: MetricType) => values(type, RECENT_DAYS, Number.NEGATIVE_INFINITY)[0];
  const baseline = (type: MetricType, days: number, atLeast: number) => {
    const before = values(type, RECENT_DAYS + days, RECENT_DAYS);
    return before.length >= atLeast ? meanOf(before) : null;
  };

  const primary: IllnessReason[] = [];
  const [restingHR, usualRestingHR] = [recent('resting_hr'), baseline('resting_hr', 7, 3)];
  if (restingHR !== null && usualRestingHR !== null) {
    const rise = restingHR - usualRestingHR;
    if (rise >= RESTING_HR_RISE) primary.push({ key: 'rhrUp', bpm: rounded(rise) });
  }
  const [hrv, usualHRV] = [recent('hrv'), baseline('hrv', 30, 5)];
  if (hrv !== null && usualHRV) {
    const fall = ((usualHRV - hrv) * 100) / usualHRV;
    if (fall >= HRV_FALL_PERCENT) primary.push({ key: 'hrvDown', pct: rounded(fall) });
  }

  const secondary: IllnessReason[] = [];
  const [breathing, usualBreathing] = [
    latest('respiratory_rate'),
    baseline('respiratory_rate', 30, 3),
  ];
  if (breathing !== undefined && usualBreathing !== null) {
    const rise = breathing - usualBreathing;
    if (rise >= BREATHING_RISE) secondary.push({ key: 'respUp', breaths: rounded(rise, 10) });
  }
  const oxygen = latest('spo2');
  if (oxygen !== undefined && oxygen < BLOOD_OXYGEN_FLOOR) {
    secondary.push({ key: 'spo2Low', pct: rounded(oxygen) });
  }

  const signs = primary.length + Math.min(1, secondary.length);
  if (primary.length === 0 || signs < 2) return { level: 'none', reasons: [] };
  return { level: signs === 3 ? 'likely' : 'possible', reasons: [...primary, ...secondary] };
}
