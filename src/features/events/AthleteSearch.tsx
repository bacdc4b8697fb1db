import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import type { Athlete } from '@/features/athletes/model/athlete';
import { FilterChips } from '@/ui/components/FilterChips';
import { SearchBar } from '@/ui/components/SearchBar';
import { type AthleteQuery, teamsOfAthletes } from './findAthletes';

interface Props {
  /** Among whom one searches at first: the teams to choose from stay. */
  athletes: readonly Athlete[];
  query: AthleteQuery;
  onChange: (query: AthleteQuery) => void;
}

/** By name, and by team where there are teams. */
export function AthleteSearch({ athletes, query, onChange }: Props) {
  const { t } = useTranslation();
  // A chip that comes or goes while athletes are tapped would push the next one away from the finger.
  const [teams] = useState(() => {
    const records = useStore.getState();
    return teamsOfAthletes(records.teams, records.athleteTeams, athletes);
  });
  return (
    <>
      <SearchBar
        value={query.search}
        onChangeText={(search) => onChange({ ...query, search })}
        placeholder={t('events.searchAthletes')}
      />
      {teams.length > 0 && (
        <FilterChips
          options={[
            { key: null, label: t('common.all') },
            ...teams.map(({ id, name, color }) => ({
              key: id,
              label: name,
              color: color ?? undefined,
            })),
          ]}
          selectedKey={query.teamId}
          onSelect={(teamId) => onChange({ ...query, teamId })}
        />
      )}
    </>
  );
}
