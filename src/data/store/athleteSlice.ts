import type { Athlete } from '@/features/athletes/model/athlete';
import { dropRow, dropRows } from '../rows';
import { listActions, type SliceCreator } from './slice';

export const signedOutAthletes = {
  currentAthlete: null as Athlete | null,
};

export interface AthleteSlice {
  currentAthlete: Athlete | null;
  setAthletes: (athletes: Athlete[]) => void;
  addAthlete: (athlete: Athlete) => void;
  updateAthlete: (id: string, patch: Partial<Athlete>) => void;
  /** Leaves sessions, diary and health records of the athlete alone. */
  deleteAthlete: (id: string) => void;
  setCurrentAthlete: (athlete: Athlete | null) => void;
}

export const createAthleteSlice: SliceCreator<AthleteSlice> = (set) => {
  const athletes = listActions(set, 'athletes');
  return {
    ...signedOutAthletes,
    setAthletes: athletes.set,
    addAthlete: athletes.add,
    updateAthlete: athletes.update,
    deleteAthlete: (id) =>
      set((state) => {
        const isOfAthlete = (row: { athlete_id: string }) => row.athlete_id === id;
        return {
          athletes: dropRow(state.athletes, id),
          eventAthletes: dropRows(state.eventAthletes, isOfAthlete),
          athleteTeams: dropRows(state.athleteTeams, isOfAthlete),
          athleteEquipment: dropRows(state.athleteEquipment, isOfAthlete),
          athleteShares: dropRows(state.athleteShares, isOfAthlete),
        };
      }),
    setCurrentAthlete: (currentAthlete) => set({ currentAthlete }),
  };
};
