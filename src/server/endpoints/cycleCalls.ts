import type { BbtReading, FemaleCycle } from '@/features/health/model/femaleCycle';
import type { ApiRequests } from '../apiRequests';
import { path } from './path';
import { withQuery } from './withQuery';

interface BbtReadingFilters {
  /** Calendar days, both included. */
  start_date?: string;
  end_date?: string;
  cycle_id?: string;
}

/** The sync carries the same records. */
export const cycleCalls = (api: ApiRequests) => ({
  getFemaleCycles: (athleteId: string) => api.get(path`/athletes/${athleteId}/cycles`),
  getCurrentCycle: (athleteId: string) => api.get(path`/athletes/${athleteId}/cycles/current`),
  getCycleStatistics: (athleteId: string) =>
    api.get(path`/athletes/${athleteId}/cycles/statistics`),
  getCyclePredictions: (athleteId: string) =>
    api.get(path`/athletes/${athleteId}/cycles/predictions`),
  createCycle: (athleteId: string, record: Partial<FemaleCycle>) =>
    api.post(path`/athletes/${athleteId}/cycles`, record),
  updateCycle: (athleteId: string, cycleId: string, record: Partial<FemaleCycle>) =>
    api.put(path`/athletes/${athleteId}/cycles/${cycleId}`, record),
  deleteCycle: (athleteId: string, cycleId: string) =>
    api.delete(path`/athletes/${athleteId}/cycles/${cycleId}`),
  getBbtReadings: (
    athleteId: string,
    { start_date, end_date, cycle_id }: BbtReadingFilters = {},
  ) => {
    const query = { start_date, end_date, cycle_id };
    return api.get(withQuery(path`/athletes/${athleteId}/cycle-bbt`, query));
  },
  createBbtReading: (athleteId: string, record: Partial<BbtReading>) =>
    api.post(path`/athletes/${athleteId}/cycle-bbt`, record),
  importBbtReadings: (athleteId: string, readings: Partial<BbtReading>[]) =>
    api.post(path`/athletes/${athleteId}/cycle-bbt/bulk`, { readings }),
  deleteBbtReading: (athleteId: string, readingId: string) =>
    api.delete(path`/athletes/${athleteId}/cycle-bbt/${readingId}`),
});
