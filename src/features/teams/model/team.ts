import type { SyncedRecord } from '@/shared/records';

export interface Team extends SyncedRecord {
  /** The owner; a team made before its owner signed in lacks one. */
  user_id?: string | null;
  name: string;
  description?: string | null;
  /** "#RRGGBB". */
  color?: string | null;
}

/** An athlete's membership in a team. */
export interface AthleteTeam extends SyncedRecord {
  athlete_id: string;
  team_id: string;
}
