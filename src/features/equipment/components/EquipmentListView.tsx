import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { EmptyState } from '@/ui/components/EmptyState';
import { LazyImage } from '@/ui/components/LazyImage';
import { RecordCard } from '@/ui/components/RecordCard';
import { SearchableList, type SearchableListState } from '@/ui/components/SearchableList';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { EquipmentIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { EQUIPMENT_TYPES, type Equipment } from '../model/equipment';
import { searchEquipment } from '../model/searchEquipment';

/** All equipment on the device, by name. */
export function EquipmentListView(list: SearchableListState) {
  const { t } = useTranslation();
  const colors = useColors();
  const equipment = useStore((state) => state.equipment);
  const found = useMemo(() => searchEquipment(equipment, list.search), [equipment, list.search]);
  if (equipment.length === 0) {
    return (
      <EmptyState
        icon={<EquipmentIcon size={64} color={colors.textSecondary} />}
        title={t('equipment.noEquipment')}
      />
    );
  }
  return (
    <SearchableList
      {...list}
      items={found}
      placeholder={t('equipment.searchEquipment')}
      emptyText={t('equipment.noEquipmentMatch')}
      renderItem={renderItem}
    />
  );
}

const renderItem = (item: Equipment) => <EquipmentRow item={item} />;

function EquipmentRow({ item }: { item: Equipment }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { type, brand, model, serial_number } = item;
  const known = EQUIPMENT_TYPES.includes(type) ? type : 'other';
  const facts = [
    t(`equipment.types.${known}`),
    brand && [brand, model].filter(Boolean).join(' '),
    type === 'rifle' && serial_number && t('equipment.serialShort', { number: serial_number }),
  ].filter(Boolean);
  const picture = (
    <View style={styles.picture}>
      <EquipmentIcon size={24} color={colors.textSecondary} />
    </View>
  );
  return (
    <RecordCard
      picture={
        item.photo_url ? (
          <LazyImage source={{ uri: item.photo_url }} style={styles.picture} fallback={picture} />
        ) : (
          picture
        )
      }
      name={item.name}
      details={[
        facts.join(' · '),
        item.is_shared && item.owner_name && t('events.sharedBy', { name: item.owner_name }),
      ]}
    >
      {item.is_dirty && <UnsavedMark />}
    </RecordCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    picture: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 50,
      height: 50,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
  }),
);
