import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { toDateString, toTimeString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { rounded } from '@/shared/rounded';
import { coveringCycle } from '../model/cycleAnalysis';
import type { BbtReading, FemaleCycle } from '../model/femaleCycle';
import { healthService } from '../store/healthService';
import type { HealthSample } from '../store/healthStoreTypes';
import { atLocalDate } from '../store/placeClock';
import { importWish } from './importWish';
import {
  asHealthSyncError,
  checkAvailability,
  createSyncTransaction,
  type HealthSyncTransaction,
  readStore,
} from './syncEngine';
import { windowFrom } from './syncFitnessMetrics';

const DEFAULT_DAYS = 90;

/** Basal temperatures, one a day. Gives how many were new. */
export async function syncBbtData(
  athleteId: string,
  since?: Date,
  begun?: Partial<HealthSyncTransaction>,
): Promise<number> {
  const transaction = createSyncTransaction(begun);
  if (!athleteId) {
    logger.warn('[HealthSync] syncBbtData called with invalid parameters');
    return 0;
  }
  const { hasCycleConsent, getCyclesForAthlete } = useStore.getState();
  const isWanted = importWish('cycle_data');
  const { health_enabled, sync_bbt } = await storage.getHealthSettings();
  if (!hasCycleConsent() || !health_enabled || !sync_bbt || !(await checkAvailability())) return 0;
  const [start, end] = windowFrom(since, DEFAULT_DAYS);
  try {
    const samples = await readStore(
      () => healthService.getBasalTemperatureSamples(start, end),
      'getBasalTemperatureSamples',
    );
    const cycles = getCyclesForAthlete(athleteId);
    const femaleCycleBbt = samples
      .filter(({ value }) => value >= 35 && value <= 42)
      .map((sample) => createReading(atLocalDate(sample), athleteId, cycles));
    const written = await storage.importHealthRecords({ femaleCycleBbt }, { isWanted });
    transaction.bbtRecordIds.push(...(written?.created ?? []));
    return written?.created.length ?? 0;
  } catch (failure) {
    if (!transaction.isSignedIn()) return 0;
    logger.error('[HealthSync] Error syncing BBT:', failure);
    transaction.failure ??= asHealthSyncError(failure);
    return 0;
  }
}

function createReading(
  { date, value }: HealthSample,
  athlete_id: string,
  cycles: readonly FemaleCycle[],
): BbtReading {
  const day = toDateString(date);
  const now = new Date().toISOString();
  return {
    id: generateId(),
    cycle_id: coveringCycle(cycles, day)?.id ?? null,
    athlete_id,
    date: day,
    temperature: rounded(value, 100),
    measurement_time: toTimeString(date),
    source: 'health_connect',
    synced_at: null,
    is_dirty: true,
    created_at: now,
    updated_at: now,
  };
}
