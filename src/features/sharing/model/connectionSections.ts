import type { AthleteConnection, DiscoveredAthlete } from './athleteConnection';

export type SectionKey = 'discovered' | 'invitations' | 'requests' | 'connected';

export type ConnectionItem =
  | { key: 'discovered'; id: string; name: string; coach: string; profile: DiscoveredAthlete }
  | {
      key: Exclude<SectionKey, 'discovered'>;
      id: string;
      name: string;
      coach: string;
      connection: AthleteConnection;
    };

const nameOf = (
  profile:
    | { full_name?: string | null; firstname?: string | null; lastname?: string | null }
    | null
    | undefined,
) => profile?.full_name || [profile?.firstname, profile?.lastname].filter(Boolean).join(' ');

const sectionOf = ({ status, initiated_by }: AthleteConnection): ConnectionItem['key'] | null => {
  if (status === 'accepted') return 'connected';
  if (status !== 'pending') return null;
  if (initiated_by === 'coach') return 'invitations';
  return initiated_by === 'athlete' ? 'requests' : null;
};

/** All rows in the order in which they are shown, each with its section. */
export function connectionItems(
  discovered: readonly DiscoveredAthlete[],
  connections: readonly AthleteConnection[],
): ConnectionItem[] {
  const offered = discovered.map((profile) => ({
    key: 'discovered' as const,
    id: profile.id,
    name: nameOf(profile),
    coach: profile.coach_name ?? '',
    profile,
  }));
  const known = connections.flatMap((connection) => {
    const key = sectionOf(connection);
    if (!key || key === 'discovered') return [];
    const { id, athlete } = connection;
    return { key, id, name: nameOf(athlete), coach: athlete?.coach?.name ?? '', connection };
  });
  const of = (key: SectionKey) => known.filter((item) => item.key === key);
  return [...offered, ...of('invitations'), ...of('requests'), ...of('connected')];
}
