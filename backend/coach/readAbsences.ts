import {
  type AthleteAvailability,
  type AvailabilityState,
  currentAvailabilityIn,
} from '@/features/health/model/availability';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

/** By athlete, the days on which they were away, ill or injured, as far as the reader may know why. */
export type Absences = ReadonlyMap<string, readonly AthleteAvailability[]>;

export async function readAbsences(sight: Sight, athleteIds: readonly string[]): Promise<Absences> {
  const blocks = await readRecords<AthleteAvailability>(sight, {
    type: 'athlete_availability',
    athleteIds,
  });
  return Map.groupBy(blocks, ({ athlete_id }) => athlete_id);
}

/** Who of them is that day. */
export const absentOn = (absences: Absences, day: string): ReadonlyMap<string, AvailabilityState> =>
  new Map(
    [...absences].flatMap(([id, own]) => {
      const block = currentAvailabilityIn(own, id, day);
      return block ? [[id, block.state] as const] : [];
    }),
  );
