import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import {
  type CyclePhaseOverlay,
  generatePhaseOverlays,
} from '@/features/health/model/cyclePhaseOverlays';
import { dayAfter } from '@/shared/days';
import { useSeenState } from '@/ui/hooks/useSeenState';

const NONE: CyclePhaseOverlay[] = [];

/** The phases of the athlete's cycle on these days; none for those who may not see them. */
export function useCyclePhases(
  athleteId: string,
  from: string | undefined,
  to: string | undefined,
): CyclePhaseOverlay[] {
  const cycles = useSeenState((state) => rowsBy(state.femaleCycles, 'athlete_id', athleteId));
  const isShared = useSeenState(
    (state) => state.cycleSettings[athleteId]?.share_phases_with_coach === true,
  );
  const { hasFullAccess } = useAthletePermissions(athleteId);
  const isAllowed = hasFullAccess || isShared;
  // A phase ends where the next one begins, so that the last day needs one more.
  return useMemo(
    () => (isAllowed && from && to ? generatePhaseOverlays(cycles, from, dayAfter(to)) : NONE),
    [isAllowed, cycles, from, to],
  );
}
