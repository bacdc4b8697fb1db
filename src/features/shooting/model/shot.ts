import type { SyncedRecord } from '@/shared/records';

export type Stance = 'prone' | 'standing';

/**
 * One shot. Positions are percent of the side of the square that the target is drawn in: 50 is the
 * centre, x grows to the right, y downwards, and a shot beside the square lies within -50..150.
 */
export interface Shot extends Partial<SyncedRecord> {
  id: string;
  shooting_session_id: string;
  /** The target within the session, from 1. */
  target_number: number;
  /** The place on its target, from 1 and without gaps. */
  shot_number: number;
  position_x: number;
  position_y: number;
  stance?: Stance | null;
  /** The target's wind, -10..10. */
  wind?: number | null;
  /** The target's sight corrections in clicks, signed as in the session. */
  wind_horizontal?: number | null;
  wind_vertical?: number | null;
  /** From the mark before; measured only when above 0. */
  split_ms?: number | null;
  /** Tells other devices that the shot was removed; only the two ids mean anything then. */
  deleted?: boolean;
}
