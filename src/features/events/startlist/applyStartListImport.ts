import { storage } from '@/data/storage/storage';
import { logger } from '@/shared/logger';
import { enterAthlete } from '../commands';
import { findRosterRow, type StartListDetails, startListChanges } from './model/startListChanges';

/** A row of the list that the user confirmed. */
export interface StartListSelection extends StartListDetails {
  athleteId: string;
}

/** Numbers of athletes. */
export interface StartListImportResult {
  added: number;
  updated: number;
  unchanged: number;
  failed: number;
}

/** Each athlete by itself: one who can't be saved doesn't hold up the others. The first row of one counts. */
export async function applyStartListImport(
  eventId: string,
  selections: readonly StartListSelection[],
): Promise<StartListImportResult> {
  const result: StartListImportResult = { added: 0, updated: 0, unchanged: 0, failed: 0 };
  const handled = new Set<string>();
  for (const selection of selections) {
    const { athleteId } = selection;
    if (handled.has(athleteId)) continue;
    handled.add(athleteId);
    try {
      result[await applyRow(eventId, selection)] += 1;
    } catch (error) {
      logger.error('[StartListImport] Failed to apply a row', athleteId, error);
      result.failed += 1;
    }
  }
  return result;
}

function applyRow(event_id: string, { athleteId, ...details }: StartListSelection) {
  return storage.change(async (draft) => {
    const entry = findRosterRow(await draft.rows('eventAthletes'), event_id, athleteId);
    const changes = startListChanges(entry ?? {}, details);
    if (entry && !changes) return 'unchanged';
    await enterAthlete(draft, { event_id, athlete_id: athleteId }, changes ?? {});
    return entry ? 'updated' : 'added';
  });
}
