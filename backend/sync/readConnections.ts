import type { AthleteConnection } from '@/features/sharing/model/athleteConnection';
import type { Database } from '../database/openDatabase';

export const fullName = ({ firstname, lastname }: { firstname?: unknown; lastname?: unknown }) =>
  [firstname, lastname].filter(Boolean).join(' ');

/** The profiles that coaches keep of the user, connected or not yet. */
export async function readConnections(
  database: Database,
  userId: string,
): Promise<AthleteConnection[]> {
  const rows = await database
    .selectFrom('connections')
    .innerJoin('records as athlete', 'athlete.id', 'connections.athlete_id')
    .innerJoin('users as coach', 'coach.id', 'athlete.owner_id')
    .innerJoin('users as user', 'user.id', 'connections.user_id')
    .selectAll('connections')
    .select(['athlete.data', 'coach.name as coach_name', 'user.name', 'user.email'])
    .where('connections.user_id', '=', userId)
    .where('athlete.type', '=', 'athlete')
    .where('athlete.deleted_at', 'is', null)
    .execute();
  return rows.map(({ data, coach_name, name, email, ...connection }) => {
    const { firstname, lastname, gender } = JSON.parse(data);
    return {
      ...(connection as AthleteConnection),
      user: { name, email },
      athlete: {
        id: connection.athlete_id,
        firstname,
        lastname,
        gender,
        full_name: fullName({ firstname, lastname }),
        coach: { name: coach_name },
      },
    };
  });
}
