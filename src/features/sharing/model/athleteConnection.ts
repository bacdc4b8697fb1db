import type { Athlete } from '@/features/athletes/model/athlete';

/** Links an athlete of a coach's roster with the account of the person it describes. */
export interface AthleteConnection {
  id: string;
  athlete_id: string;
  user_id?: string | null;
  status: 'pending' | 'accepted';
  initiated_by: 'coach' | 'athlete';
  /** Only on invitations; never written to a log. */
  invitation_token?: string | null;
  invitation_email?: string | null;
  user?: { name?: string | null; email?: string | null } | null;
  athlete?:
    | (Partial<Athlete> & { full_name?: string | null; coach?: { name?: string | null } | null })
    | null;
}

/** A coach's, that the user has yet to answer. */
export const isInvitation = ({ status, initiated_by }: AthleteConnection): boolean =>
  status === 'pending' && initiated_by === 'coach';

/** A profile that the server takes for the user's own, because the e-mail address is the same. */
export interface DiscoveredAthlete {
  id: string;
  firstname?: string | null;
  lastname?: string | null;
  full_name?: string | null;
  coach_name?: string | null;
}

/** What an athlete can decide about connections while offline. */
export type ConnectionAction =
  | { type: 'accept' | 'reject' | 'revoke'; connectionId: string }
  | { type: 'request'; athleteId: string }
  /** Of the user's athletes, this one is the user. */
  | { type: 'mark_as_me'; athleteId: string };

export type PendingConnectionAction = ConnectionAction & { id: string; createdAt: string };

export interface InvitationInfo {
  athlete_name: string;
  coach_name: string;
}
