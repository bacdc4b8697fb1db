import type { SyncedRecord } from '@/shared/records';
import type { HealthSource } from './dailySleep';

export type CyclePhase = 'menstrual' | 'follicular' | 'ovulation' | 'luteal';

/** From the first day of a period to the day before the next. */
export interface FemaleCycle extends SyncedRecord {
  user_id?: string | null;
  athlete_id: string;
  start_date: string;
  /** The last day of the period. */
  period_end_date?: string | null;
  /** Null while the cycle is open. */
  end_date: string | null;
  /** Days up to the next start. */
  cycle_length?: number | null;
  /** Days, first and last included. */
  period_length?: number | null;
  ovulation_date?: string | null;
  ovulation_confirmed?: boolean;
  /** Only some rows from the server have it. */
  current_phase?: CyclePhase | null;
}

/** A basal body temperature. */
export interface BbtReading extends SyncedRecord {
  /** The cycle that covered the day when the reading was saved. */
  cycle_id: string | null;
  athlete_id: string;
  date: string;
  /** Degrees Celsius, 35..42. */
  temperature: number;
  /** "HH:MM". */
  measurement_time?: string | null;
  source: HealthSource;
}

/** Whether an athlete's coaches see the cycle phases. One for each athlete, known by the athlete. */
export interface CycleSettings {
  athlete_id: string;
  share_phases_with_coach: boolean;
  updated_at: string;
  synced_at: string | null;
  is_dirty: boolean;
}

export interface CycleStatistics {
  cycle_count: number;
  average_cycle_length: number;
  average_period_length: number;
  shortest_cycle: number | null;
  longest_cycle: number | null;
}

export interface CyclePredictions {
  has_active_cycle: boolean;
  next_period_date: string | null;
  next_ovulation_date: string | null;
  current_cycle_day: number | null;
  days_until_period: number | null;
  /** Missing without an open cycle. */
  average_cycle_length?: number;
}
