import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { translateEquipmentType } from '@/shared/translate';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { Pressable } from '@/ui/components/Pressable';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RemoveButton } from '@/ui/components/RemoveButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { EquipmentIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { equipmentWith } from '../carriers';
import { askToTakeBack } from '../commands';
import { EquipmentCard } from '../components/EquipmentCard';
import type { Equipment } from '../model/equipment';
import { HandOverModals } from './HandOverModals';

/** What an athlete has, retired items too. */
export function AthleteEquipmentScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'AthleteEquipment'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const items = useStore(useShallow((state) => equipmentWith(state, athleteId)));
  const { canEdit } = useAthletePermissions(athleteId);
  const [isChoosing, setIsChoosing] = useState(false);
  if (!athlete) return <AthleteNotFound />;
  const choose = () => setIsChoosing(true);
  return (
    <ScreenFrame
      title={t('equipment.title')}
      subtitle={athleteName(athlete)}
      onBack={navigation.goBack}
      actions={
        canEdit && (
          <HeaderButton Icon={PlusIcon} label={t('equipment.assignEquipment')} onPress={choose} />
        )
      }
    >
      <RefreshableList
        data={items}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <HeldItem
            item={item}
            onPress={() => navigation.navigate('EquipmentDetail', { equipmentId: item.id })}
            onRemove={canEdit ? () => void askToTakeBack(item.id, athleteId, item.name) : undefined}
          />
        )}
        ListEmptyComponent={
          <EmptyState
            icon={<EquipmentIcon size={48} color={colors.textSecondary} />}
            title={t('equipment.noEquipment')}
            description={t('tips.assignEquipment')}
            actionLabel={t('equipment.assignEquipment')}
            onAction={canEdit ? choose : undefined}
          />
        }
      />
      {canEdit && (
        <HandOverModals
          athleteId={athleteId}
          isOpen={isChoosing}
          onClose={() => setIsChoosing(false)}
        />
      )}
    </ScreenFrame>
  );
}

interface RowProps {
  item: Equipment;
  onPress: () => void;
  onRemove?: () => void;
}

function HeldItem({ item, onPress, onRemove }: RowProps) {
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const { name, type, brand, model } = item;
  return (
    <View style={styles.row}>
      <Pressable role="button" aria-label={name} onPress={onPress} style={styles.item}>
        <EquipmentCard
          item={item}
          pictureSize={isTablet ? 64 : 48}
          details={[
            translateEquipmentType(t, type),
            brand && [brand, model].filter(Boolean).join(' - '),
          ]}
        />
      </Pressable>
      {onRemove && <RemoveButton name={name} onPress={onRemove} />}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, marginBottom: spacing.sm },
  item: { flex: 1 },
});
