import { readingsIn } from '@/features/health/model/cycleAnalysis';
import type {
  BbtReading,
  CyclePhase,
  CyclePredictions,
  CycleSettings,
  CycleStatistics,
  FemaleCycle,
} from '@/features/health/model/femaleCycle';
import { dropRow, dropRows, putRow, replaceRows, rowsBy } from '../rows';
import { listActions, type SliceCreator } from './slice';

type ByAthlete<Value> = Record<string, Value>;

export const signedOutCycles = {
  cycleSettings: {} as ByAthlete<CycleSettings>,
  cyclePredictions: {} as ByAthlete<CyclePredictions>,
  cycleStatistics: {} as ByAthlete<CycleStatistics>,
  isCycleLoading: false,
};

export interface FemaleCycleSlice {
  cycleSettings: ByAthlete<CycleSettings>;
  cyclePredictions: ByAthlete<CyclePredictions>;
  cycleStatistics: ByAthlete<CycleStatistics>;
  isCycleLoading: boolean;
  setFemaleCycles: (cycles: FemaleCycle[]) => void;
  addFemaleCycle: (cycle: FemaleCycle) => void;
  updateFemaleCycle: (id: string, patch: Partial<FemaleCycle>) => void;
  /** Its readings stay. */
  deleteFemaleCycle: (id: string) => void;
  setFemaleCycleBbtReadings: (readings: BbtReading[]) => void;
  /** One reading an athlete and day. */
  addFemaleCycleBbt: (reading: BbtReading) => void;
  updateFemaleCycleBbt: (id: string, patch: Partial<BbtReading>) => void;
  deleteFemaleCycleBbt: (id: string) => void;
  deleteFemaleCycleBbtByDate: (athleteId: string, day: string) => void;
  setCycleSettings: (settings: ByAthlete<CycleSettings>) => void;
  updateCycleSettings: (athleteId: string, patch: Partial<CycleSettings>) => void;
  setCyclePredictions: (athleteId: string, predictions: CyclePredictions) => void;
  setCycleStatistics: (athleteId: string, statistics: CycleStatistics) => void;
  clearCycleDataForAthlete: (athleteId: string) => void;
  setIsCycleLoading: (isLoading: boolean) => void;
  clearCycleData: () => void;
  getCycleSettings: (athleteId: string) => CycleSettings | undefined;
  getSharePhasesEnabled: (athleteId: string) => boolean;
  /** Newest first. */
  getCyclesForAthlete: (athleteId: string) => FemaleCycle[];
  getActiveCycle: (athleteId: string) => FemaleCycle | undefined;
  getCycleById: (id: string) => FemaleCycle | undefined;
  /** Newest first. */
  getBbtForAthlete: (athleteId: string) => BbtReading[];
  /** Of the days that the cycle covers now, oldest first. */
  getBbtForCycle: (cycleId: string) => BbtReading[];
  getBbtForDate: (athleteId: string, day: string) => BbtReading | undefined;
  /** Oldest first, both days included. */
  getBbtForDateRange: (athleteId: string, from: string, to: string) => BbtReading[];
  getPredictions: (athleteId: string) => CyclePredictions | undefined;
  getStatistics: (athleteId: string) => CycleStatistics | undefined;
  getCurrentPhase: (athleteId: string) => CyclePhase | null | undefined;
  getDirtyCycles: () => FemaleCycle[];
  getDirtyBbt: () => BbtReading[];
}

const oldestFirst = (a: BbtReading, b: BbtReading) => a.date.localeCompare(b.date);

function without<Value>(map: ByAthlete<Value>, athleteId: string): ByAthlete<Value> {
  const { [athleteId]: _, ...others } = map;
  return others;
}

export const createFemaleCycleSlice: SliceCreator<FemaleCycleSlice> = (set, get) => {
  const cycles = listActions(set, 'femaleCycles');
  const readings = listActions(set, 'femaleCycleBbtReadings');
  const readingsOf = (athleteId: string) =>
    rowsBy(get().femaleCycleBbtReadings, 'athlete_id', athleteId);
  const getCyclesForAthlete = (athleteId: string) =>
    [...rowsBy(get().femaleCycles, 'athlete_id', athleteId)].sort((a, b) =>
      b.start_date.localeCompare(a.start_date),
    );
  const getActiveCycle = (athleteId: string) =>
    getCyclesForAthlete(athleteId).find((cycle) => cycle.end_date === null);
  return {
    ...signedOutCycles,
    setFemaleCycles: cycles.set,
    addFemaleCycle: (cycle) =>
      set((state) => ({
        femaleCycles: putRow(state.femaleCycles, (row) => row.id === cycle.id, cycle),
      })),
    updateFemaleCycle: cycles.update,
    deleteFemaleCycle: (id) =>
      set((state) => ({
        femaleCycles: dropRow(state.femaleCycles, id),
        femaleCycleBbtReadings: replaceRows(
          state.femaleCycleBbtReadings,
          new Map(
            rowsBy(state.femaleCycleBbtReadings, 'cycle_id', id).map((reading) => [
              reading,
              { ...reading, cycle_id: null },
            ]),
          ),
        ),
      })),
    setFemaleCycleBbtReadings: readings.set,
    addFemaleCycleBbt: (reading) =>
      set((state) => ({
        femaleCycleBbtReadings: putRow(
          state.femaleCycleBbtReadings,
          (row) => row.athlete_id === reading.athlete_id && row.date === reading.date,
          reading,
        ),
      })),
    updateFemaleCycleBbt: readings.update,
    deleteFemaleCycleBbt: readings.remove,
    deleteFemaleCycleBbtByDate: (athleteId, day) =>
      set((state) => ({
        femaleCycleBbtReadings: dropRows(
          state.femaleCycleBbtReadings,
          (reading) => reading.athlete_id === athleteId && reading.date === day,
        ),
      })),
    setCycleSettings: (cycleSettings) => set({ cycleSettings }),
    updateCycleSettings: (athleteId, patch) =>
      set(({ cycleSettings }) => {
        const stored = cycleSettings[athleteId];
        const stamps = { updated_at: new Date().toISOString(), is_dirty: true };
        const settings = stored
          ? { ...stored, ...patch, ...stamps }
          : {
              athlete_id: athleteId,
              share_phases_with_coach: false,
              synced_at: null,
              ...stamps,
              ...patch,
            };
        return { cycleSettings: { ...cycleSettings, [athleteId]: settings } };
      }),
    setCyclePredictions: (athleteId, predictions) =>
      set((state) => ({
        cyclePredictions: { ...state.cyclePredictions, [athleteId]: predictions },
      })),
    setCycleStatistics: (athleteId, statistics) =>
      set((state) => ({ cycleStatistics: { ...state.cycleStatistics, [athleteId]: statistics } })),
    clearCycleDataForAthlete: (athleteId) =>
      set((state) => ({
        femaleCycles: dropRows(state.femaleCycles, (row) => row.athlete_id === athleteId),
        femaleCycleBbtReadings: dropRows(
          state.femaleCycleBbtReadings,
          (row) => row.athlete_id === athleteId,
        ),
        cycleSettings: without(state.cycleSettings, athleteId),
        cyclePredictions: without(state.cyclePredictions, athleteId),
        cycleStatistics: without(state.cycleStatistics, athleteId),
      })),
    setIsCycleLoading: (isCycleLoading) => set({ isCycleLoading }),
    clearCycleData: () => {
      const { isCycleLoading: _, ...cleared } = signedOutCycles;
      set({ ...cleared, femaleCycles: [], femaleCycleBbtReadings: [] });
    },
    getCycleSettings: (athleteId) => get().cycleSettings[athleteId],
    getSharePhasesEnabled: (athleteId) =>
      get().cycleSettings[athleteId]?.share_phases_with_coach ?? false,
    getCyclesForAthlete,
    getActiveCycle,
    getCycleById: (id) => get().femaleCycles.find((cycle) => cycle.id === id),
    getBbtForAthlete: (athleteId) => [...readingsOf(athleteId)].sort((a, b) => oldestFirst(b, a)),
    getBbtForCycle: (cycleId) => {
      const cycle = get().getCycleById(cycleId);
      if (!cycle) return [];
      const { athlete_id } = cycle;
      const cycles = rowsBy(get().femaleCycles, 'athlete_id', athlete_id);
      return readingsIn(cycle, cycles, readingsOf(athlete_id));
    },
    getBbtForDate: (athleteId, day) => readingsOf(athleteId).find(({ date }) => date === day),
    getBbtForDateRange: (athleteId, from, to) =>
      readingsOf(athleteId)
        .filter(({ date }) => date >= from && date <= to)
        .sort(oldestFirst),
    getPredictions: (athleteId) => get().cyclePredictions[athleteId],
    getStatistics: (athleteId) => get().cycleStatistics[athleteId],
    getCurrentPhase: (athleteId) => getActiveCycle(athleteId)?.current_phase,
    getDirtyCycles: () => get().femaleCycles.filter((cycle) => cycle.is_dirty),
    getDirtyBbt: () => get().femaleCycleBbtReadings.filter((reading) => reading.is_dirty),
  };
};
