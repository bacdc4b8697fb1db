import type { TextKey } from '@/i18n/textKey';
import type { MetricType } from './fitnessMetric';

/** Beyond the four that everybody knows: only wearables measure them. */
export const WEARABLE_EXTRA_METRIC_TYPES = [
  'spo2',
  'respiratory_rate',
  'body_fat',
  'steps',
  'active_energy',
] as const satisfies MetricType[];

/** Those that the form offers, in this order. Steps and energy come from devices, but can be typed, too. */
export const MANUAL_METRIC_TYPES = [
  'weight',
  'vo2max',
  'resting_hr',
  'hrv',
  'body_fat',
  'spo2',
  'respiratory_rate',
] as const satisfies MetricType[];

interface Metric {
  /** As stored. */
  unit: string;
  /** Both ends are possible. */
  bounds: { min: number; max: number };
  decimals: number;
  labelKey: string;
}

const metric = (
  unit: string,
  min: number,
  max: number,
  decimals: number,
  label: string,
): Metric => ({
  unit,
  bounds: { min, max },
  decimals,
  labelKey: `health.metrics.${label}`,
});

const metrics: Record<MetricType, Metric> = {
  weight: metric('kg', 20, 300, 1, 'weight'),
  vo2max: metric('ml/kg/min', 10, 100, 1, 'vo2max'),
  resting_hr: metric('bpm', 30, 200, 0, 'restingHr'),
  hrv: metric('ms', 1, 500, 0, 'hrv'),
  spo2: metric('%', 50, 100, 0, 'spo2'),
  respiratory_rate: metric('breaths/min', 4, 60, 1, 'respiratoryRate'),
  body_fat: metric('%', 1, 75, 1, 'bodyFat'),
  steps: metric('steps', 0, 200_000, 0, 'steps'),
  active_energy: metric('kcal', 0, 20_000, 0, 'activeEnergy'),
};

const tableOf = <Field extends keyof Metric>(field: Field) =>
  Object.fromEntries(Object.entries(metrics).map(([type, each]) => [type, each[field]])) as Record<
    MetricType,
    Metric[Field]
  >;

export const METRIC_UNITS = tableOf('unit');
export const METRIC_BOUNDS = tableOf('bounds');
export const METRIC_DECIMALS = tableOf('decimals');
export const METRIC_LABEL_KEYS = tableOf('labelKey') as Record<MetricType, TextKey>;
