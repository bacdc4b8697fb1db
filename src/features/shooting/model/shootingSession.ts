import type { SyncedRecord } from '@/shared/records';
import type { Stance } from './shot';

export type ShootingSessionType = 'training' | 'zeroing' | 'race';

/** The tally board of one target. */
export interface DryFireResult {
  target_number: number;
  /** Five slots from left to right; true is a hit. */
  hits: boolean[];
}

/**
 * JSON text of `{"temperature":-3,"conditions":"snow"}`, either member may be null. Older sessions
 * hold a plain word.
 */
export type WeatherBlob = string;

/** One bout of one athlete. */
export interface ShootingSession extends SyncedRecord {
  /** Who began it. */
  user_id: string;
  athlete_id: string;
  event_id?: string | null;
  /** The event's own, for whoever doesn't see the event itself; only some rows have them. */
  event_name?: string | null;
  event_location?: string | null;
  event_date?: string | null;
  type: ShootingSessionType;
  session_date: string;
  /** "HH:MM"; rows from the server may add seconds. */
  session_time?: string | null;
  notes?: string | null;
  weather_conditions?: WeatherBlob | null;
  /** Degrees Celsius; only older sessions have it, beside a weather without temperature. */
  temperature?: number | null;
  /** Sight corrections in whole clicks: positive is right and up. */
  correction_horizontal?: number;
  correction_vertical?: number;
  /** -10..10: strength and side. */
  wind?: number | null;
  stance?: Stance | null;
  /** Null when no target uses its board. */
  dry_fire_results?: DryFireResult[] | null;
  /** The rifle. Null is an answer; only a session without the field still gets one chosen. */
  equipment_id?: string | null;
}

/** Somebody recorded there after the right to do so was withdrawn. */
export interface RefusedShooting {
  athleteId: string;
  date: string;
}
