import type { SyncedRecord } from '@/shared/records';
import type { HealthSource } from './dailySleep';

/** In the order in which they are shown. */
export const ALL_METRIC_TYPES = [
  'weight',
  'vo2max',
  'resting_hr',
  'hrv',
  'spo2',
  'respiratory_rate',
  'body_fat',
  'steps',
  'active_energy',
] as const;

export type MetricType = (typeof ALL_METRIC_TYPES)[number];

/** One measured value of one athlete. */
export interface FitnessMetric extends SyncedRecord {
  athlete_id: string;
  user_id: string;
  metric_type: MetricType;
  value: number;
  unit: string;
  measured_at: string;
  source: HealthSource;
  health_source_id?: string | null;
  notes?: string | null;
}

/** A day's mean of one metric, computed by the server. */
export interface FitnessAggregate {
  id: string;
  athlete_id: string;
  metric_type: MetricType;
  date: string;
  avg_value: number;
}
