import { useStore } from '@/data/store/useStore';
import { ownHealthAthleteId } from '../import/ownAthlete';

/** Whether the diary of this athlete may take workouts from this phone: only the user's own. */
export const useOffersWorkouts = (athleteId: string | null | undefined): boolean =>
  useStore(
    (state) =>
      state.isHealthConnected() &&
      state.healthSettings.sync_activities &&
      state.hasHealthConsent() &&
      ownHealthAthleteId() === athleteId,
  );
