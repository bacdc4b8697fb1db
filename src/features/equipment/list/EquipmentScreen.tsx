import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { FilterChips } from '@/ui/components/FilterChips';
import { FLOATING_BUTTON_CLEARANCE, FloatingButton } from '@/ui/components/FloatingButton';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useToday } from '@/ui/hooks/useToday';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { EquipmentIcon } from '@/ui/icons/areaIcons';
import { QRCodeIcon } from '@/ui/icons/deviceIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { allCarriers } from '../findEquipment';
import { type Equipment, isEquipmentRetired } from '../model/equipment';
import { EquipmentRow, equipmentActions } from './EquipmentRow';
import { QuickAddModal } from './QuickAddModal';
import { TypeRail } from './TypeRail';
import { useEquipmentFilters } from './useEquipmentFilters';

/** All equipment on a screen of its own, retired items last. */
export function EquipmentScreen() {
  'use memo';
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const today = useToday();
  const { notice, ...refresh } = useRefresh();
  const { records, filters, found, change, clearAll } = useEquipmentFilters();
  const [isAdding, setIsAdding] = useState(false);
  const actions = useMemo(() => equipmentActions(navigation), [navigation]);
  const renderItem = useCallback(
    ({ item }: { item: Equipment }) => <EquipmentRow item={item} today={today} actions={actions} />,
    [today, actions],
  );
  const items = [...found.items].sort(
    (one, other) => Number(isEquipmentRetired(one)) - Number(isEquipmentRetired(other)),
  );
  const carriers = allCarriers(records);
  const icon = <EquipmentIcon size={48} color={colors.textSecondary} />;
  return (
    <ScreenFrame
      title={t('equipment.title')}
      onBack={navigation.goBack}
      actions={
        <HeaderButton
          Icon={QRCodeIcon}
          label={t('equipment.scanEquipment')}
          onPress={() => navigation.navigate('EquipmentScanner', { mode: 'auto' })}
        />
      }
    >
      <FloatingButton
        Icon={PlusIcon}
        label={t('equipment.addEquipment')}
        onPress={() => setIsAdding(true)}
      />
      <RefreshFailedNotice {...notice} />
      <RefreshableList
        {...refresh}
        data={items}
        keyExtractor={({ id }) => id}
        renderItem={renderItem}
        contentContainerStyle={styles.list}
        ListHeaderComponent={
          <View style={styles.filters}>
            <TypeRail type={filters.type} onChange={(type) => change({ type })} />
            {carriers.length > 0 && (
              <FilterChips
                options={[
                  { key: null, label: t('equipment.allAthletes') },
                  ...carriers.map((athlete) => ({ key: athlete.id, label: athleteName(athlete) })),
                ]}
                selectedKey={filters.athleteId}
                onSelect={(athleteId) => change({ athleteId })}
              />
            )}
          </View>
        }
        ListEmptyComponent={
          records.equipment.length === 0 ? (
            <EmptyState
              icon={icon}
              title={t('equipment.noEquipment')}
              description={t('equipment.addFirstEquipment')}
              actionLabel={t('equipment.addEquipment')}
              onAction={() => setIsAdding(true)}
            />
          ) : (
            <EmptyState
              icon={icon}
              title={t(
                filters.athleteId
                  ? 'equipment.noEquipmentForFilters'
                  : 'equipment.noEquipmentForFilter',
              )}
              actionLabel={t('common.clearFilters')}
              onAction={clearAll}
            />
          )
        }
      />
      {isAdding && <QuickAddModal onClose={() => setIsAdding(false)} />}
    </ScreenFrame>
  );
}

const styles = StyleSheet.create({
  list: { paddingBottom: FLOATING_BUTTON_CLEARANCE },
  filters: { gap: spacing.sm, marginBottom: spacing.sm },
});
