import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import { recordAccess } from '@/shared/recordAccess';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { SearchableList, type SearchableListState } from '@/ui/components/SearchableList';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { askToDeleteTeam } from '../commands';
import { membersOfTeam } from '../members';
import { searchTeams } from '../model/searchTeams';
import type { Team } from '../model/team';
import { SwipeableTeamRow } from './SwipeableTeamRow';

/** All teams on the device, by name. */
export function TeamsListView(list: SearchableListState) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const teams = useStore((state) => state.teams);
  const found = useMemo(() => searchTeams(teams, list.search), [teams, list.search]);
  const renderItem = useCallback(
    (team: Team) => (
      <TeamRow
        team={team}
        onPress={({ id }) => navigation.navigate('TeamDetail', { teamId: id })}
      />
    ),
    [navigation],
  );
  if (teams.length === 0) {
    return (
      <EmptyState
        icon={
          <View style={styles.circle}>
            <Text style={styles.letter}>T</Text>
          </View>
        }
        title={t('teams.noTeams')}
        description={t('teams.addFirstTeam')}
        actionLabel={t('teams.addTeam')}
        onAction={() => navigation.navigate('TeamForm', {})}
      />
    );
  }
  return (
    <SearchableList
      {...list}
      items={found}
      placeholder={t('teams.searchTeams')}
      emptyText={t('teams.noTeamsMatch')}
      renderItem={renderItem}
    />
  );
}

/** Finds by itself how many are in the team, and what the user may do with it. */
function TeamRow({ team, onPress }: { team: Team; onPress: (team: Team) => void }) {
  const athleteCount = useStore((state) => membersOfTeam(state, team.id).length);
  const canDelete = useStore(({ user }) => !team.is_shared && recordAccess(team, user?.id).isOwner);
  return (
    <SwipeableTeamRow
      team={team}
      athleteCount={athleteCount}
      onPress={onPress}
      onOffer={canDelete ? offer : undefined}
      onDelete={canDelete ? remove : undefined}
    />
  );
}

const remove = ({ id }: Team) => void askToDeleteTeam(id);

/** What a swipe shows, for whoever doesn't swipe. */
function offer(team: Team) {
  const { t } = i18n;
  showDialog({
    title: team.name,
    buttons: [
      { text: t('common.delete'), style: 'destructive', onPress: () => remove(team) },
      { text: t('common.cancel'), style: 'cancel' },
    ],
  });
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    circle: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 64,
      height: 64,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surface,
    },
    letter: { ...typography.h2, color: colors.textSecondary },
  }),
);
