import type { MetricType } from '@/features/health/model/fitnessMetric';
import type { TextKey } from '@/i18n/textKey';
import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { formatSleepHours } from '../model/formatSleepHours';
import type { RecoveryInput } from '../model/recoveryInput';
import type { RecoveryScore } from '../model/recoveryScore';

export interface OverviewTile {
  key: 'sleep' | 'hrv' | 'rhr' | 'form';
  /** What the athlete must share for it to lead on; the form leads nowhere. */
  kind?: 'sleep' | MetricType;
  label: TextKey;
  /** Null without one. */
  value: string | null;
  unit?: string;
  /** The value is the mean of three days, as readiness reckons; elsewhere the latest one stands. */
  isMean?: boolean;
  /** How it differs from what is usual, where that is worth a word; null while nobody knows what is usual. */
  comparison?: { difference?: string; text: TextKey } | null;
  tone: 'good' | 'bad' | 'neutral';
}

/** Differences that are worth a word. */
const SLEEP_HOURS = 0.25;
const HRV_PERCENT = 3;
const RESTING_HR_BPM = 2;
/** A form that lies beyond them is good or bad. */
const FRESH = 5;
const TIRED = -20;

/** Like 8.3 − 7.8, which is more than 0.5 to a computer. */
const difference = (current: number, usual: number) => rounded(current - usual, 1000);

const signed = (value: number, text: string) => (value < 0 ? '−' : '+') + text;

type Compared = Pick<OverviewTile, 'comparison' | 'tone'>;
const usual: Compared = { tone: 'neutral' };
const first: Compared = { comparison: null, tone: 'neutral' };

function sleepCompared({ lastSleep, averageSleepHours, isFirstNight }: RecoveryInput): Compared {
  if (!lastSleep) return usual;
  if (averageSleepHours === null || isFirstNight) return first;
  const hours = difference(lastSleep.sleep_hours, averageSleepHours);
  if (Math.abs(hours) < SLEEP_HOURS) return usual;
  const text = `${formatSleepHours(Math.abs(hours))} h`;
  return {
    comparison: { difference: signed(hours, text), text: 'health.overview.vsWeek' },
    tone: hours > 0 ? 'good' : 'bad',
  };
}

function hrvCompared({ currentHRV, baselineHRV, isFirstHRV }: RecoveryInput): Compared {
  if (currentHRV === null) return usual;
  if (!baselineHRV || isFirstHRV) return first;
  const percent = rounded(difference((currentHRV / baselineHRV) * 100, 100));
  if (Math.abs(percent) < HRV_PERCENT) return usual;
  return {
    comparison: {
      difference: signed(percent, `${formatNumber(Math.abs(percent))} %`),
      text: 'health.overview.vsBaseline',
    },
    tone: percent > 0 ? 'good' : 'bad',
  };
}

function restingHRCompared(input: RecoveryInput): Compared {
  const { currentRestingHR, baselineRestingHR, isFirstRestingHR } = input;
  if (currentRestingHR === null) return usual;
  if (baselineRestingHR === null || isFirstRestingHR) return first;
  const beats = rounded(difference(currentRestingHR, baselineRestingHR));
  if (Math.abs(beats) < RESTING_HR_BPM) return usual;
  return {
    comparison: {
      difference: signed(beats, formatNumber(Math.abs(beats))),
      text: 'health.overview.vsWeek',
    },
    tone: beats > 0 ? 'bad' : 'good',
  };
}

function formCompared(score: RecoveryScore, tsb: number | null | undefined): Compared {
  if (tsb === undefined) return usual;
  if (tsb === null) return { comparison: { text: 'health.overview.formLater' }, tone: 'neutral' };
  const status = score.factors.trainingLoad?.status;
  return {
    comparison:
      status && status !== 'noData' ? { text: `health.recovery.status.${status}` } : undefined,
    tone: tsb < TIRED ? 'bad' : tsb > FRESH ? 'good' : 'neutral',
  };
}

/** Today's values, each against the athlete's own last days. The form is null for a new diary. */
export function overviewTiles(
  score: RecoveryScore,
  input: RecoveryInput | null,
  tsb: number | null | undefined,
): OverviewTile[] {
  const whole = (value: number | null | undefined) =>
    value == null ? null : formatNumber(rounded(value));
  const hours = input?.lastSleep?.sleep_hours;
  return [
    {
      key: 'sleep',
      kind: 'sleep',
      label: 'health.overview.sleep',
      unit: 'h',
      value: hours === undefined ? null : formatSleepHours(hours),
      ...(input ? sleepCompared(input) : usual),
    },
    {
      key: 'hrv',
      kind: 'hrv',
      label: 'health.overview.hrv',
      unit: 'ms',
      isMean: true,
      value: whole(input?.currentHRV),
      ...(input ? hrvCompared(input) : usual),
    },
    {
      key: 'rhr',
      kind: 'resting_hr',
      label: 'health.overview.restingHr',
      unit: 'bpm',
      isMean: true,
      value: whole(input?.currentRestingHR),
      ...(input ? restingHRCompared(input) : usual),
    },
    {
      key: 'form',
      label: 'health.overview.form',
      value: tsb == null ? null : (tsb > 0 ? '+' : '') + whole(tsb),
      ...formCompared(score, tsb),
    },
  ];
}
