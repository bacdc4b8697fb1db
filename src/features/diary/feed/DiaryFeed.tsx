import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { useWithheld } from '@/features/athletes/useWithheld';
import { useShownCheckIns } from '@/features/health/checkin/useShownCheckIns';
import { WellnessCheckInModal } from '@/features/health/checkin/WellnessCheckInModal';
import type { ScreenRoutes } from '@/shared/routes';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { FLOATING_BUTTON_CLEARANCE, FloatingButton } from '@/ui/components/FloatingButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { useResponsive } from '@/ui/responsive';
import { spacing } from '@/ui/theme/tokens';
import { askToDeleteEntry } from '../askToDeleteEntry';
import type { EntryType } from '../model/diaryEntry';
import { useEntryWriting } from '../wizard/useEntryWriting';
import { BulkSelectionBar } from './BulkSelectionBar';
import { DiarySearchBar } from './DiarySearchBar';
import { EmptyFeed } from './EmptyFeed';
import { type EntryAction, FeedEntry } from './FeedEntry';
import {
  entriesOfType,
  type FeedItem,
  feedItems,
  isMonth,
  newestFirst,
  standsApart,
} from './feedItems';
import { MissingCheckInsRow } from './MissingCheckInsRow';
import { MonthHeader } from './MonthHeader';
import { TypeFilter } from './TypeFilter';
import { useDiaryLoad } from './useDiaryLoad';
import { useEntrySelection } from './useEntrySelection';

interface Props {
  athleteId: string;
  /** Null for all. */
  entryType: EntryType | null;
  onEntryTypeChange: (type: EntryType | null) => void;
}

/** An athlete's entries month by month, with what can be done to them. */
export function DiaryFeed({ athleteId, entryType, onEntryTypeChange }: Props) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { isTablet } = useResponsive();
  const { canEdit } = useAthletePermissions(athleteId);
  const isOnline = useStore((state) => state.isOnline);
  const isWithheld = useWithheld(athleteId);
  const diary = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const { write, wizard } = useEntryWriting(athleteId);
  const entries = useMemo(() => newestFirst(diary), [diary]);
  const visible = useMemo(() => entriesOfType(entries, entryType), [entries, entryType]);
  const shown = useShownCheckIns(athleteId, visible);
  const items = useMemo(() => feedItems(shown), [shown]);
  const { state, load } = useDiaryLoad(athleteId);
  const { notice, ...refresh } = useRefresh(load);
  const selection = useEntrySelection(athleteId, entries);
  const [checkInDay, setCheckInDay] = useState<string | null>(null);

  const open = (entryId: string) => {
    if (selection.isOn) selection.toggle(entryId);
    else navigation.navigate('DiaryEntryDetail', { athleteId, entryId });
  };
  const act = useSteadyHandler((action: EntryAction, entryId: string) => {
    if (action === 'press') open(entryId);
    else if (action === 'select') selection.begin(entryId);
    else if (action === 'edit') navigation.navigate('DiaryEntryForm', { athleteId, entryId });
    else if (action === 'delete') void askToDeleteEntry(entryId);
    else navigation.navigate('DiaryEntryForm', { athleteId, sourceEntryId: entryId });
  });
  const canSelect = canEdit && isOnline;
  const { isOn: selectionMode, ticked } = selection;
  const renderItem = useCallback(
    ({ item, index }: { item: FeedItem; index: number }) =>
      isMonth(item) ? (
        <MonthHeader {...item} />
      ) : (
        <FeedEntry
          entry={item}
          isApart={standsApart(item, items[index - 1])}
          isTablet={isTablet}
          canEdit={canEdit}
          canSelect={canSelect}
          selectionMode={selectionMode}
          isSelected={ticked.has(item.id)}
          onAction={act}
        />
      ),
    [items, isTablet, canEdit, canSelect, selectionMode, ticked, act],
  );

  return (
    <View style={styles.fill}>
      <ContentColumn style={styles.search}>
        <DiarySearchBar
          athleteId={athleteId}
          entries={entries}
          onResultSelect={({ id }) => open(id)}
        />
      </ContentColumn>
      {canEdit && !selectionMode && (
        <FloatingButton Icon={PlusIcon} label={t('diary.createEntry')} onPress={write} />
      )}
      <RefreshFailedNotice {...notice} />
      <RefreshableList
        {...refresh}
        data={items}
        keyExtractor={keyOf}
        renderItem={renderItem}
        rowsInFrame={1}
        contentContainerStyle={styles.list}
        ListHeaderComponent={
          <View style={styles.header}>
            {canEdit && !isWithheld && (
              <MissingCheckInsRow entries={entries} onPick={setCheckInDay} />
            )}
            <TypeFilter type={entryType} onChange={onEntryTypeChange} />
          </View>
        }
        ListEmptyComponent={
          <EmptyFeed
            athleteId={athleteId}
            state={state}
            isFiltered={entries.length > 0}
            onRetry={() => void load()}
            onClearFilter={() => onEntryTypeChange(null)}
            onWrite={write}
          />
        }
      />
      {selectionMode && (
        <BulkSelectionBar
          selectedCount={selection.selected.length}
          totalCount={visible.length}
          onSelectAll={() => selection.select(visible.map(({ id }) => id))}
          onDeselectAll={() => selection.select([])}
          onDelete={() => void selection.remove()}
          onExport={() => void selection.export()}
          onCancel={selection.end}
          isDeleting={selection.running === 'delete'}
          isExporting={selection.running === 'export'}
        />
      )}
      {wizard}
      {checkInDay && (
        <WellnessCheckInModal
          athleteId={athleteId}
          date={checkInDay}
          onClose={() => setCheckInDay(null)}
        />
      )}
    </View>
  );
}

const keyOf = (item: FeedItem) => (isMonth(item) ? item.month : item.id);

const styles = StyleSheet.create({
  fill: { flex: 1 },
  // What was found lies above the list.
  search: { zIndex: 1, marginBottom: spacing.sm },
  header: { gap: spacing.md },
  list: { paddingBottom: FLOATING_BUTTON_CLEARANCE },
});
