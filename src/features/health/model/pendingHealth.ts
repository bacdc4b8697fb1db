import type { HealthSource } from './dailySleep';
import type { MetricType } from './fitnessMetric';

/** A measured value that waits for the user's yes or no. */
export interface PendingHealthItem {
  id: string;
  athleteId: string;
  type: MetricType;
  value: number;
  unit: string;
  measuredAt: string;
  source: HealthSource;
  /** The app that wrote the value. */
  sourceName?: string;
  /** The value's identity in the health store. */
  healthSourceId: string;
}

/** A workout of the health store that may become a diary activity. */
export interface PendingWorkout {
  id: string;
  healthSourceId: string;
  entryDate: string;
  athleteId: string;
  /** Whatever else the health store told of it. */
  [detail: string]: unknown;
}
