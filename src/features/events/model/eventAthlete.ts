import type { SyncedRecord } from '@/shared/records';

/** An athlete's entry in an event; at most one for each pair. */
export interface EventAthlete extends SyncedRecord {
  event_id: string;
  athlete_id: string;
  /** As typed. */
  bib_number?: string | null;
  /** Time of day, "H:MM" or "HH:MM", with or without ":SS". */
  start_time?: string | null;
  finish_time_ms?: number | null;
  rank?: number | null;
  is_finished?: boolean;
  notes?: string | null;
  /** The server's; kept and sent back. */
  discipline?: unknown;
  relay_leg?: unknown;
  shooting_bouts?: unknown;
  finish_time_includes_penalty?: unknown;
}

/** By the athlete's id. */
export function bibsOf(entries: readonly EventAthlete[]): ReadonlyMap<string, string> {
  return new Map(
    entries.flatMap(({ athlete_id, bib_number }) => (bib_number ? [[athlete_id, bib_number]] : [])),
  );
}
