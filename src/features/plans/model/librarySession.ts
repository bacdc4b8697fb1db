import type { PlannedSessionType } from './plannedSessionType';

/** Of one user, more than anybody looks through: each answer of the server has them all. */
export const libraryLimit = { most: 2000 };

/** A planned session that the user keeps for other plans. */
export interface LibrarySession {
  id: string;
  session_type: PlannedSessionType;
  title: string;
  duration_minutes: number | null;
  /** Planned effort, 1..10. */
  intensity: number | null;
  created_at?: string;
  /** The server has not confirmed it yet. */
  is_dirty?: boolean;
}
