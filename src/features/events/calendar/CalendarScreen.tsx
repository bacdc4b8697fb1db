import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { ScreenRoutes } from '@/shared/routes';
import { searchFor } from '@/shared/search';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { EmptyState } from '@/ui/components/EmptyState';
import { FilterChips } from '@/ui/components/FilterChips';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SearchBar } from '@/ui/components/SearchBar';
import { SkeletonList } from '@/ui/components/Skeletons';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useToday } from '@/ui/hooks/useToday';
import { DownloadIcon, PlusIcon } from '@/ui/icons/actionIcons';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { EVENT_TYPES, type EventType } from '../model/event';
import { isPastEvent } from '../model/eventDates';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';
import { EventCalendarView } from './EventCalendarView';
import { EventList } from './EventList';
import { useEventsExport } from './useEventsExport';
import { ViewToggle } from './ViewToggle';

/** All events that the user sees, as a list or in a month. */
export function CalendarScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const { isTablet } = useResponsive();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const events = useStore((state) => state.events);
  const isFirstSync = useStore(
    (state) => state.isAuthenticated && !state.isInitialSyncComplete && state.events.length === 0,
  );
  const today = useToday();
  const upcoming = useMemo(
    () => events.filter((event) => !isPastEvent(event, today)).length,
    [events, today],
  );
  const [isMonthView, setIsMonthView] = useState(false);
  const [type, setType] = useState<EventType | null>(null);
  const [search, setSearch] = useState('');
  const found = useMemo(() => {
    const isFound = searchFor(search);
    return events.filter(
      (event) => (!type || event.event_type === type) && isFound(event.name, event.location),
    );
  }, [events, type, search]);
  const { isExporting, askAndExport } = useEventsExport();
  const { notice, ...refresh } = useRefresh();

  const toggle = <ViewToggle isMonthView={isMonthView} onChange={setIsMonthView} />;
  const title = t('navigation.calendar');
  const add = (initialDate?: string) => navigation.navigate('EventForm', { initialDate });
  const addButton = (
    <HeaderButton Icon={PlusIcon} label={t('events.addEvent')} onPress={() => add()} />
  );
  if (isFirstSync) {
    return (
      <ScreenFrame title={title} subtitle={t('events.loading')}>
        <ContentColumn>
          <SkeletonList count={5} itemHeight={76} />
        </ContentColumn>
      </ScreenFrame>
    );
  }
  if (events.length === 0) {
    return (
      <ScreenFrame title={title} actions={addButton}>
        <EmptyState
          icon={<CalendarIcon size={64} color={colors.textSecondary} />}
          title={t('events.noEvents')}
          actionLabel={t('events.addEvent')}
          onAction={() => add()}
        />
      </ScreenFrame>
    );
  }
  return (
    <ScreenFrame
      title={title}
      subtitle={
        upcoming > 0 ? t('events.upcomingCount', { count: upcoming }) : t('events.noUpcoming')
      }
      actions={
        <>
          {isTablet && toggle}
          <HeaderButton
            Icon={DownloadIcon}
            label={t('events.exportEvents')}
            isBusy={isExporting}
            onPress={askAndExport}
          />
          {addButton}
        </>
      }
    >
      <ContentColumn style={styles.filters}>
        <View style={styles.search}>
          <View style={styles.field}>
            <SearchBar
              value={search}
              onChangeText={setSearch}
              placeholder={t('events.eventNamePlaceholder')}
            />
          </View>
          {/* In a phone's header it would break the title within its word. */}
          {!isTablet && toggle}
        </View>
        <FilterChips
          options={[
            { key: null, label: t('common.all') },
            ...EVENT_TYPES.map((key) => ({
              key,
              label: getEventTypeLabel(key),
              color: getEventTypeColor(key, colors),
            })),
          ]}
          selectedKey={type}
          onSelect={setType}
        />
      </ContentColumn>
      <RefreshFailedNotice {...notice} />
      {isMonthView ? (
        <EventCalendarView events={found} onAdd={add} />
      ) : (
        <EventList key={`${type} ${search}`} events={found} {...refresh} />
      )}
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({
  filters: { gap: spacing.sm, marginBottom: 0 },
  search: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
  field: { flex: 1 },
});
