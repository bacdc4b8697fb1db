import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { SearchBar } from '@/ui/components/SearchBar';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, spacing, typography } from '@/ui/theme/tokens';
import { searchTeams } from '../model/searchTeams';
import type { Team } from '../model/team';

interface Props {
  onRefresh: () => void;
  refreshing: boolean;
}

/** All teams on the device, by name. */
export function TeamsListView({ onRefresh, refreshing }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { columns } = useResponsive();
  const teams = useStore((state) => state.teams);
  const [search, setSearch] = useState('');
  const found = useMemo(() => searchTeams(teams, search), [teams, search]);
  if (teams.length === 0) return <EmptyState icon="T" title={t('teams.noTeams')} />;
  return (
    <View style={styles.fill}>
      <ContentColumn>
        <SearchBar value={search} onChangeText={setSearch} placeholder={t('teams.searchTeams')} />
      </ContentColumn>
      <RefreshableList
        key={columns}
        numColumns={columns}
        columnWrapperStyle={columns > 1 && styles.line}
        data={found}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <View style={columns > 1 && styles.cell}>
            <TeamRow team={item} />
          </View>
        )}
        ListEmptyComponent={<EmptyState title={t('teams.noTeamsMatch')} />}
        refreshing={refreshing}
        onRefresh={onRefresh}
      />
    </View>
  );
}

function TeamRow({ team }: { team: Team }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const count = useStore(({ athletes, athleteTeams }) => {
    const members = new Set(rowsBy(athleteTeams, 'team_id', team.id).map((row) => row.athlete_id));
    return athletes.filter(({ id, is_guest }) => !is_guest && members.has(id)).length;
  });
  const ground = team.color || colors.primary;
  return (
    <View style={styles.card}>
      <View style={[styles.avatar, { backgroundColor: ground }]}>
        <Text style={[styles.letter, { color: getContrastTextColor(ground) }]}>
          {(team.name || 'T').charAt(0).toUpperCase()}
        </Text>
      </View>
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {team.name}
        </Text>
        {team.is_shared && team.owner_name && (
          <Text numberOfLines={1} style={styles.detail}>
            {t('events.sharedBy', { name: team.owner_name })}
          </Text>
        )}
        <Text style={styles.detail}>{t('teams.athleteCount', { count })}</Text>
      </View>
      {team.is_shared && team.shared_permission === 'view' && (
        <Text style={styles.badge}>{t('common.readOnly')}</Text>
      )}
      {team.is_dirty && <UnsavedMark />}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fill: { flex: 1 },
    line: { gap: spacing.md },
    // One alone in the last line.
    cell: { flex: 1, maxWidth: '50%' },
    card: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 72,
      marginBottom: spacing.sm,
      padding: 12,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    avatar: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.full,
    },
    letter: { fontSize: 18, fontWeight: typography.weights.bold },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { fontSize: 13, color: colors.textSecondary },
    badge: {
      textTransform: 'uppercase',
      fontSize: 10,
      fontWeight: typography.weights.semibold,
      color: colors.textSecondary,
    },
  }),
);
