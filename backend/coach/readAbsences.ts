import {
  type AthleteAvailability,
  type AvailabilityState,
  currentAvailabilityIn,
} from '@/features/health/model/availability';
import type { Sight } from '../sync/readAsUser';
import { readRecords } from '../sync/readRecords';

/** Who of them is away, ill or injured that day, as far as the reader may know why. */
export async function readAbsences(
  sight: Sight,
  athleteIds: readonly string[],
  day: string,
): Promise<ReadonlyMap<string, AvailabilityState>> {
  const blocks = await readRecords<AthleteAvailability>(sight, {
    type: 'athlete_availability',
    athleteIds,
  });
  const byAthlete = Map.groupBy(blocks, ({ athlete_id }) => athlete_id);
  return new Map(
    [...byAthlete].flatMap(([id, own]) => {
      const block = currentAvailabilityIn(own, id, day);
      return block ? [[id, block.state] as const] : [];
    }),
  );
}
