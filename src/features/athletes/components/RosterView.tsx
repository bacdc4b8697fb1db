import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import type { CoachBoardRow } from '@/features/teams/model/readinessBoard';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { SearchableList, type SearchableListState } from '@/ui/components/SearchableList';
import { useToday } from '@/ui/hooks/useToday';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Athlete } from '../model/athlete';
import { searchRoster, sortedRoster } from '../model/roster';
import { ArchivedAthletes } from './ArchivedAthletes';
import { RosterRow, rowActions } from './RosterRow';

interface Props extends SearchableListState {
  /** By athlete, once they were asked for. */
  signals?: ReadonlyMap<string, CoachBoardRow>;
  isArchiveOpen: boolean;
  onToggleArchive: () => void;
}

/** All athletes of the squad, by name. */
export function RosterView({ signals, isArchiveOpen, onToggleArchive, ...list }: Props) {
  const { search } = list;
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const today = useToday();
  const athletes = useStore((state) => state.athletes);
  const roster = useMemo(() => sortedRoster(athletes), [athletes]);
  const { active, archived } = useMemo(() => searchRoster(roster, search), [roster, search]);
  const actions = useMemo(() => rowActions(navigation), [navigation]);
  const renderItem = useCallback(
    (athlete: Athlete) => (
      <RosterRow
        athlete={athlete}
        signal={signals && (signals.get(athlete.id) ?? null)}
        today={today}
        actions={actions}
      />
    ),
    [signals, today, actions],
  );

  if (roster.length === 0) {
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
    <SearchableList
      {...list}
      items={active}
      placeholder={t('events.searchAthletes')}
      emptyText={t('events.noAthletesMatch')}
      renderItem={renderItem}
      footer={
        archived.length > 0 ? (
          <ArchivedAthletes athletes={archived} isOpen={isArchiveOpen} onToggle={onToggleArchive} />
        ) : undefined
      }
    />
  );
}
