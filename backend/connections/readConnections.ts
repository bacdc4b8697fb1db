import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import { findUser, preferencesOf } from '../accounts/users';
import type { Database } from '../database/openDatabase';

export const fullName = ({ firstname, lastname }: { firstname?: unknown; lastname?: unknown }) =>
  [firstname, lastname].filter(Boolean).join(' ');

/** With everything that its two sides are told; the token of an invitation comes encrypted. */
export function connectionsIn(database: Database) {
  return (
    database
      .selectFrom('connections')
      .innerJoin('records as athlete', 'athlete.id', 'connections.athlete_id')
      .innerJoin('users as coach', 'coach.id', 'athlete.owner_id')
      .leftJoin('users as user', 'user.id', 'connections.user_id')
      .select([
        'connections.id',
        'connections.athlete_id',
        'connections.user_id',
        'connections.status',
        'connections.initiated_by',
        'connections.email as invitation_email',
        'connections.token',
        'athlete.data',
        'athlete.owner_id',
        'coach.name as coach_name',
        'user.name',
        'user.email',
      ])
      .where('athlete.type', '=', 'athlete')
      .where('athlete.deleted_at', 'is', null)
      // What is over only goes on withholding.
      .where('connections.status', 'in', ['pending', 'accepted'])
      .where(({ eb, or }) =>
        or([
          eb('connections.expires_at', 'is', null),
          eb('connections.expires_at', '>', new Date().toISOString()),
        ]),
      )
  );
}

export type ConnectionRow = Awaited<
  ReturnType<ReturnType<typeof connectionsIn>['executeTakeFirstOrThrow']>
>;

export function answeredConnection(row: ConnectionRow): AthleteConnection {
  const { id, athlete_id, user_id, invitation_email, name, email } = row;
  const { firstname, lastname, gender } = JSON.parse(row.data);
  return {
    id,
    athlete_id,
    user_id,
    status: row.status as AthleteConnection['status'],
    initiated_by: row.initiated_by as AthleteConnection['initiated_by'],
    ...(invitation_email && { invitation_email }),
    user: user_id ? { name, email } : null,
    athlete: {
      id: athlete_id,
      firstname,
      lastname,
      gender,
      full_name: fullName({ firstname, lastname }),
      coach: { name: row.coach_name },
    },
  };
}

/** The profiles that coaches keep of the user, connected or not yet; invitations to a confirmed address, too. */
export async function readConnections(
  database: Database,
  userId: string,
): Promise<AthleteConnection[]> {
  const user = await findUser(database, userId);
  const isConfirmed = preferencesOf(user).email_verified === true;
  const rows = await connectionsIn(database)
    .where(({ and, eb, or }) =>
      or([
        eb('connections.user_id', '=', userId),
        ...(isConfirmed
          ? [
              and([
                eb('connections.user_id', 'is', null),
                eb('connections.email', '=', user.email),
                eb('athlete.owner_id', '!=', userId),
              ]),
            ]
          : []),
      ]),
    )
    .execute();
  return rows.map(answeredConnection);
}
