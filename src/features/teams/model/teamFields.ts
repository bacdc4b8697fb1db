import type { Team } from './team';

/** What the form offers; a team may have come with another one. */
export const TEAM_COLORS = [
  '#FF5733',
  '#FF8D1A',
  '#FFC300',
  '#28A745',
  '#20C997',
  '#17A2B8',
  '#007BFF',
  '#6610F2',
  '#E83E8C',
  '#DC3545',
];

/** A team as its form holds it. */
interface TeamFields {
  name: string;
  description: string;
  color: string | null;
}

export function fieldsOf(team: Team | undefined): TeamFields {
  return {
    name: team?.name ?? '',
    description: team?.description ?? '',
    color: team?.color ?? null,
  };
}

export function detailsOf({ name, description, color }: TeamFields) {
  return { name: name.trim(), description: description.trim() || null, color };
}
