import { useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from './athletePermissions';
import { sortedRoster } from './model/roster';

/** Those in whose name the user may write, by name; no guests. */
export function useEditableAthletes() {
  const records = useStore(
    useShallow(({ user, athletes, athleteConnections, teams, athleteTeams }) => ({
      user,
      athletes,
      athleteConnections,
      teams,
      athleteTeams,
    })),
  );
  return useMemo(
    () =>
      sortedRoster(records.athletes).filter(({ id }) => athletePermissionsIn(records, id).canEdit),
    [records],
  );
}
