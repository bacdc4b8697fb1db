import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { EmptyState } from '@/ui/components/EmptyState';
import { LazyImage } from '@/ui/components/LazyImage';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { SearchBar } from '@/ui/components/SearchBar';
import { UnsavedMark } from '@/ui/components/UnsavedMark';
import { EquipmentIcon } from '@/ui/icons/areaIcons';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { EQUIPMENT_TYPES, type Equipment } from '../model/equipment';
import { searchEquipment } from '../model/searchEquipment';

interface Props {
  onRefresh: () => void;
  refreshing: boolean;
}

/** All equipment on the device, by name. */
export function EquipmentListView({ onRefresh, refreshing }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { columns } = useResponsive();
  const equipment = useStore((state) => state.equipment);
  const [search, setSearch] = useState('');
  const found = useMemo(() => searchEquipment(equipment, search), [equipment, search]);
  if (equipment.length === 0) {
    return (
      <EmptyState
        icon={<EquipmentIcon size={64} color={colors.textSecondary} />}
        title={t('equipment.noEquipment')}
      />
    );
  }
  return (
    <View style={styles.fill}>
      <ContentColumn>
        <SearchBar
          value={search}
          onChangeText={setSearch}
          placeholder={t('equipment.searchEquipment')}
        />
      </ContentColumn>
      <RefreshableList
        key={columns}
        numColumns={columns}
        columnWrapperStyle={columns > 1 && styles.line}
        data={found}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <View style={columns > 1 && styles.cell}>
            <EquipmentRow item={item} />
          </View>
        )}
        ListEmptyComponent={<EmptyState title={t('equipment.noEquipmentMatch')} />}
        refreshing={refreshing}
        onRefresh={onRefresh}
      />
    </View>
  );
}

function EquipmentRow({ item }: { item: Equipment }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { type, brand, model, serial_number } = item;
  const known = EQUIPMENT_TYPES.includes(type) ? type : 'other';
  const details = [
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
    <View style={styles.card}>
      {item.photo_url ? (
        <LazyImage source={{ uri: item.photo_url }} style={styles.picture} fallback={picture} />
      ) : (
        picture
      )}
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.name}>
          {item.name}
        </Text>
        <Text numberOfLines={1} style={styles.detail}>
          {details.join(' · ')}
        </Text>
        {item.is_shared && item.owner_name && (
          <Text numberOfLines={1} style={styles.detail}>
            {t('events.sharedBy', { name: item.owner_name })}
          </Text>
        )}
      </View>
      {item.is_dirty && <UnsavedMark />}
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
    picture: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 50,
      height: 50,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    texts: { flex: 1 },
    name: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    detail: { fontSize: 13, color: colors.textSecondary },
  }),
);
