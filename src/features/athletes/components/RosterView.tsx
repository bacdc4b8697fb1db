import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import type { AthletesRoutes } from '@/app/shared/routes';
import { useStore } from '@/data/store/useStore';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { EmptyState } from '@/ui/components/EmptyState';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { SearchBar } from '@/ui/components/SearchBar';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import type { Athlete } from '../model/athlete';
import { searchRoster, sortedRoster } from '../model/roster';
import { ArchivedAthletes } from './ArchivedAthletes';
import { RosterRow, rowActions } from './RosterRow';
import { delayRest } from './useRested';

/** What the user sees of the roster; outlives a look at the teams. */
export interface RosterFilter {
  search: string;
  isArchiveOpen: boolean;
}

interface Props {
  filter: RosterFilter;
  onFilter: (filter: RosterFilter) => void;
  onRefresh: () => void;
  refreshing: boolean;
}

export function RosterView(props: Props) {
  const { filter, onFilter } = props;
  const { search } = filter;
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const athletes = useStore((state) => state.athletes);
  const roster = useMemo(() => sortedRoster(athletes), [athletes]);
  const { active, archived } = useMemo(() => searchRoster(roster, search), [roster, search]);

  if (athletes.length === 0) {
    return (
      <EmptyState
        icon={<AthletesIcon size={64} color={colors.textSecondary} />}
        title={t('athletes.noAthletes')}
        description={t('athletes.addAthlete')}
        tip={t('tips.addFirstAthlete')}
        actionLabel={t('athletes.addAthlete')}
        onAction={() => navigation.navigate('AthleteForm', {})}
      />
    );
  }
  return (
    <View style={styles.fill}>
      <ContentColumn>
        <SearchBar
          value={search}
          onChangeText={(text) => onFilter({ ...filter, search: text })}
          placeholder={t('events.searchAthletes')}
        />
      </ContentColumn>
      {active.length + archived.length === 0 ? (
        <EmptyState title={t('events.noAthletesMatch')} />
      ) : (
        // What was found is shown from its beginning.
        <Roster {...props} key={search} athletes={active} archived={archived} />
      )}
    </View>
  );
}

function Roster(props: Props & { athletes: Athlete[]; archived: Athlete[] }) {
  const { athletes, archived, filter, onFilter, onRefresh, refreshing } = props;
  const { columns } = useResponsive();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  // The same functions for as long as the list is there: rows are drawn anew for their athlete only.
  const actions = useMemo(() => rowActions(navigation), [navigation]);
  const renderRow = useMemo(
    () =>
      ({ item }: { item: Athlete }) => (
        <View style={columns > 1 && styles.cell}>
          <RosterRow athlete={item} actions={actions} />
        </View>
      ),
    [actions, columns],
  );
  return (
    <RefreshableList
      // A list can't change its number of columns.
      key={columns}
      numColumns={columns}
      columnWrapperStyle={columns > 1 && styles.line}
      data={athletes}
      keyExtractor={idOf}
      renderItem={renderRow}
      // Small steps, which leave each frame its time.
      initialNumToRender={6}
      maxToRenderPerBatch={2}
      updateCellsBatchingPeriod={16}
      windowSize={11}
      onScroll={delayRest}
      scrollEventThrottle={100}
      refreshing={refreshing}
      onRefresh={onRefresh}
      ListFooterComponent={
        archived.length > 0 ? (
          <ArchivedAthletes
            athletes={archived}
            isOpen={filter.isArchiveOpen}
            onToggle={() => onFilter({ ...filter, isArchiveOpen: !filter.isArchiveOpen })}
          />
        ) : undefined
      }
    />
  );
}

const idOf = ({ id }: Athlete) => id;

const styles = StyleSheet.create({
  fill: { flex: 1 },
  line: { gap: spacing.md },
  // One alone in the last line.
  cell: { flex: 1, maxWidth: '50%' },
});
