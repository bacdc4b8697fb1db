import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { type AppState, useStore } from '@/data/store/useStore';
import { normalizeHealthSharingSettings } from '@/features/health/model/healthSharing';

export interface AthletePermissions {
  isOwner: boolean;
  /** The account of the athlete's own person. */
  isConnectedAthlete: boolean;
  /** Sees all health and cycle records and says who else does; anybody else sees what is shared. */
  hasFullAccess: boolean;
  canEdit: boolean;
  canView: boolean;
  /** As the server wrote it; null when no share applies. */
  effectivePermission: string | null;
}

interface Facts {
  /** Somebody else is connected with the profile. */
  hasAccount: boolean;
  /** What the server says, if it does. */
  hasFullAccess?: boolean;
  isOwner: boolean;
  isConnectedAthlete: boolean;
  isDirectlyShared: boolean;
  directSharePermission?: string | null;
  teamSharePermission?: string | null;
}

/** A direct share decides alone, even one that grants less than a shared team, or nothing. */
export function deriveAthletePermissions(facts: Facts): AthletePermissions {
  const { isOwner, isConnectedAthlete, isDirectlyShared } = facts;
  const effectivePermission =
    (isDirectlyShared ? facts.directSharePermission : facts.teamSharePermission) ?? null;
  const canEdit = isOwner || isConnectedAthlete || effectivePermission === 'edit';
  const hasFullAccess =
    facts.hasFullAccess ?? (isConnectedAthlete || (isOwner && !facts.hasAccount));
  const canView = canEdit || effectivePermission === 'view';
  return { isOwner, isConnectedAthlete, hasFullAccess, canEdit, canView, effectivePermission };
}

type Records = Pick<
  AppState,
  'user' | 'athletes' | 'athleteConnections' | 'teams' | 'athleteTeams'
>;

/** What the signed-in user may do with the athlete. */
export function athletePermissionsIn(
  records: Records,
  athleteId: string | null | undefined,
): AthletePermissions {
  const { user, athletes, athleteConnections } = records;
  const athlete = rowsBy(athletes, 'id', athleteId)[0];
  // Some servers number their users, and the two ids then come in different types.
  const isOwner = Boolean(athlete && user && String(athlete.user_id) === String(user.id));
  return deriveAthletePermissions({
    isOwner,
    hasAccount: athlete?.has_account === true,
    hasFullAccess: athlete?.has_full_access,
    isConnectedAthlete: rowsBy(athleteConnections, 'athlete_id', athleteId).some(
      ({ status }) => status === 'accepted',
    ),
    isDirectlyShared: athlete?.is_shared === true,
    directSharePermission: athlete?.shared_permission,
    teamSharePermission: athlete && !isOwner ? teamPermission(records, athlete.id) : null,
  });
}

function teamPermission({ teams, athleteTeams }: Records, athleteId: string) {
  const shared = rowsBy(athleteTeams, 'athlete_id', athleteId)
    .flatMap(({ team_id }) => rowsBy(teams, 'id', team_id))
    .filter((team) => team.is_shared === true);
  if (shared.length === 0) return null;
  return shared.some((team) => team.shared_permission === 'edit') ? 'edit' : 'view';
}

/** Without full access a weight is shown to those who see the measured ones, and taken from them alone. */
export function seesWeight(
  state: Records & Pick<AppState, 'hasHealthConsent'>,
  athleteId: string,
): boolean {
  const athlete = rowsBy(state.athletes, 'id', athleteId)[0];
  const { share_weight } = normalizeHealthSharingSettings(athlete?.health_sharing_settings);
  return (
    athletePermissionsIn(state, athleteId).hasFullAccess ||
    (share_weight && state.hasHealthConsent())
  );
}

export const useAthletePermissions = (athleteId: string | null | undefined) =>
  useStore(useShallow((state) => athletePermissionsIn(state, athleteId)));

/** Who edits the athlete only through a team or an event passes her on to nobody. */
export function mayShareAthlete(
  records: Records & Pick<AppState, 'athleteShares'>,
  athleteId: string,
): boolean {
  const { isOwner, isConnectedAthlete } = athletePermissionsIn(records, athleteId);
  return (
    isOwner ||
    isConnectedAthlete ||
    rowsBy(records.athleteShares, 'athlete_id', athleteId).some(
      ({ shared_with_user_id, permission }) =>
        permission === 'edit' && String(shared_with_user_id) === String(records.user?.id),
    )
  );
}
