import {
  type AthleteAvailability,
  availabilityHistoryFor,
  currentAvailabilityIn,
} from '@/features/health/model/availability';
import { listActions, type SliceCreator } from './slice';

export interface AvailabilitySlice {
  setAthleteAvailabilities: (blocks: AthleteAvailability[]) => void;
  addAthleteAvailability: (block: AthleteAvailability) => void;
  updateAthleteAvailability: (id: string, patch: Partial<AthleteAvailability>) => void;
  deleteAthleteAvailability: (id: string) => void;
  /** Newest first. */
  getAvailabilityForAthlete: (athleteId: string) => AthleteAvailability[];
  /** Screens pass the local day; without one it is the day in UTC. */
  getCurrentAvailability: (athleteId: string, day?: string) => AthleteAvailability | null;
}

export const createAvailabilitySlice: SliceCreator<AvailabilitySlice> = (set, get) => {
  const blocks = listActions(set, 'athleteAvailabilities');
  return {
    setAthleteAvailabilities: blocks.set,
    addAthleteAvailability: blocks.add,
    updateAthleteAvailability: blocks.update,
    deleteAthleteAvailability: blocks.remove,
    getAvailabilityForAthlete: (athleteId) =>
      availabilityHistoryFor(get().athleteAvailabilities, athleteId),
    getCurrentAvailability: (athleteId, day = new Date().toISOString().slice(0, 10)) =>
      currentAvailabilityIn(get().athleteAvailabilities, athleteId, day),
  };
};
