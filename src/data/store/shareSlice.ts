/*
 * Keeps the `athleteShares` list in the store, with the common list actions for single shares and
 * one update that drops all shares of an athlete.
 */
import type { AthleteShare } from '@/features/sharing/model/shares';
import { dropRows } from '../rows';
import { listActions, type SliceCreator } from './slice';

export interface ShareSlice {
  setAthleteShares: (shares: AthleteShare[]) => void;
  addAthleteShare: (share: AthleteShare) => void;
  removeAthleteShare: (id: string) => void;
  removeAthleteSharesByAthleteId: (athleteId: string) => void;
}

export const createShareSlice: SliceCreator<ShareSlice> = (set) => {
  const shares = listActions(set, 'athleteShares');
  return {
    setAthleteShares: shares.set,
    addAthleteShare: shares.add,
    removeAthleteShare: shares.remove,
    // Matches `athlete_id`, so several shares can go at once, where `removeAthleteShare` takes one
    // share's own id.
    removeAthleteSharesByAthleteId: (athleteId) =>
      set((state) => ({
        athleteShares: dropRows(state.athleteShares, (share) => share.athlete_id === athleteId),
      })),
  };
};
