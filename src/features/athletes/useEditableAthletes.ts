import { useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { athletePermissionsIn } from './athletePermissions';

/** Those in whose name the user may write; no guests. */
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
      records.athletes.filter(
        ({ id, is_guest }) => !is_guest && athletePermissionsIn(records, id).canEdit,
      ),
    [records],
  );
}
