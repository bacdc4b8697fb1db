/*
 * Shows the equipment as a searchable list, with the type, a tally and the filters above the rows.
 * `useEquipmentFilters` holds the filters and what they find; the parts of the header get that
 * state and change it, and the list redraws from the result. Opening the panel and typing a search
 * also move the list itself, through its ref. Without any equipment an invitation to add the first
 * item takes the place of it all.
 */
import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback, useMemo, useRef } from 'react';
import { useTranslation } from 'react-i18next';
import type { FlatListInstance } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { SearchableList, type SearchableListState } from '@/ui/components/SearchableList';
import { haptics } from '@/ui/haptics';
import { useCollapsedSection } from '@/ui/hooks/useCollapsedSection';
import { useToday } from '@/ui/hooks/useToday';
import { EquipmentIcon } from '@/ui/icons/areaIcons';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Equipment } from '../model/equipment';
import { EquipmentRow, equipmentActions } from './EquipmentRow';
import { FilterButton } from './FilterButton';
import { FilterPanel } from './FilterPanel';
import { FilterSummary } from './FilterSummary';
import { TallyLine } from './TallyLine';
import { TypeRail } from './TypeRail';
import { useEquipmentFilters } from './useEquipmentFilters';

/** All equipment on the device: who has what, and what is due. */
export function EquipmentListView(refresh: Pick<SearchableListState, 'onRefresh' | 'refreshing'>) {
  'use memo';
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const today = useToday();
  const list = useRef<FlatListInstance>(null);
  const state = useEquipmentFilters();
  const { records, filters, found, change, activeCount } = state;
  const panel = useCollapsedSection('equipmentList.filters', true);
  // `renderItem` depends on these actions, so they are kept between renders; made anew each time,
  // they would give the list a new `renderItem` on each render.
  const actions = useMemo(() => equipmentActions(navigation), [navigation]);
  const renderItem = useCallback(
    (item: Equipment) => <EquipmentRow item={item} today={today} actions={actions} />,
    [today, actions],
  );

  // Asks for all records, not the found ones: a search without results must keep the list, where
  // it can be cleared. It stands below the hooks, which have to run on every render.
  if (records.equipment.length === 0) {
    return (
      <EmptyState
        icon={<EquipmentIcon size={64} color={colors.textSecondary} />}
        title={t('equipment.noEquipment')}
        description={t('equipment.addFirstEquipment')}
        actionLabel={t('equipment.addEquipment')}
        onAction={() => navigation.navigate('EquipmentForm', {})}
      />
    );
  }
  const togglePanel = () => {
    // The panel sits in the list's header, so further down it would open out of sight.
    // `isCollapsed` still tells the state before the toggle, hence the scrolling happens on
    // opening only.
    if (panel.isCollapsed) list.current?.scrollToOffset({ offset: 0 });
    void panel.toggle();
  };
  const search = (text: string) => {
    // Otherwise someone far down the list would land in the middle of the new results.
    list.current?.scrollToOffset({ offset: 0, animated: false });
    change({ search: text });
  };
  const scan = () => {
    haptics.medium();
    navigation.navigate('EquipmentScanner', { mode: 'auto' });
  };
  // Chooses the text for an empty result. It speaks of the filters only if some are active and the
  // search is blank, and spaces count as blank; with a search text, the other message shows even
  // if filters are set.
  const isOnlyFiltered = activeCount > 0 && !filters.search.trim();
  // A new type clears the custom filters and the weight in the same change. `findEquipment`
  // applies custom filters whatever the type is, so those left over from the old type would go on
  // narrowing the list. Carrier, search and order stay.
  return (
    <SearchableList
      {...refresh}
      ref={list}
      search={filters.search}
      onSearch={search}
      filters={filters}
      items={found.items}
      placeholder={t('equipment.searchEquipment')}
      beside={
        <>
          <FilterButton count={activeCount} isOpen={!panel.isCollapsed} onPress={togglePanel} />
          <HeaderButton Icon={QRCodeIcon} label={t('equipment.scanLabel')} onPress={scan} />
        </>
      }
      header={
        <>
          <TypeRail
            type={filters.type}
            onChange={(type) => change({ type, customFilters: {}, weight: '' })}
          />
          <TallyLine {...state} />
          {panel.isCollapsed ? <FilterSummary {...state} /> : <FilterPanel {...state} />}
        </>
      }
      emptyText={t(
        isOnlyFiltered ? 'equipment.noEquipmentForFilters' : 'equipment.noEquipmentMatch',
      )}
      onClear={state.clearAll}
      renderItem={renderItem}
    />
  );
}
