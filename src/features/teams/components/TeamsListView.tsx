import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { EmptyState } from '@/ui/components/EmptyState';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { RecordCard } from '@/ui/components/RecordCard';
import { SearchableList, type SearchableListState } from '@/ui/components/SearchableList';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, typography } from '@/ui/theme/tokens';
import { searchTeams } from '../model/searchTeams';
import type { Team } from '../model/team';

/** All teams on the device, by name. */
export function TeamsListView(list: SearchableListState) {
  const { t } = useTranslation();
  const teams = useStore((state) => state.teams);
  const found = useMemo(() => searchTeams(teams, list.search), [teams, list.search]);
  if (teams.length === 0) return <EmptyState icon="T" title={t('teams.noTeams')} />;
  return (
    <SearchableList
      {...list}
      items={found}
      placeholder={t('teams.searchTeams')}
      emptyText={t('teams.noTeamsMatch')}
      renderItem={renderTeam}
    />
  );
}

const renderTeam = (team: Team) => <TeamRow team={team} />;

function TeamRow({ team }: { team: Team }) {
  const { t } = useTranslation();
  const colors = useColors();
  const count = useStore(({ athletes, athleteTeams }) => {
    const members = new Set(rowsBy(athleteTeams, 'team_id', team.id).map((row) => row.athlete_id));
    return athletes.filter(({ id, is_guest }) => !is_guest && members.has(id)).length;
  });
  const ground = team.color || colors.primary;
  return (
    <RecordCard
      picture={
        <View style={[styles.avatar, { backgroundColor: ground }]}>
          <Text style={[styles.letter, { color: getContrastTextColor(ground) }]}>
            {(team.name || 'T').charAt(0).toUpperCase()}
          </Text>
        </View>
      }
      name={team.name}
      details={[
        team.is_shared && team.owner_name && t('events.sharedBy', { name: team.owner_name }),
        t('teams.athleteCount', { count }),
      ]}
    >
      {team.is_shared && team.shared_permission === 'view' && (
        <QuietBadge text={t('common.readOnly')} />
      )}
      {team.is_dirty && <UnsavedMark />}
    </RecordCard>
  );
}

const styles = StyleSheet.create({
  avatar: {
    alignItems: 'center',
    justifyContent: 'center',
    width: 44,
    height: 44,
    borderRadius: borderRadius.full,
  },
  letter: { fontSize: 18, fontWeight: typography.weights.bold },
});
