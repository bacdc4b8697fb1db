import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatNumber } from '@/shared/formatNumber';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { CloseIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { type EquipmentFilters, IN_CABINET, noFilters } from '../findEquipment';
import { toggleCustomFieldFilter } from '../model/equipmentFilters';
import { equipmentSortLabelKey } from '../model/equipmentOrder';
import { templateValueText } from '../templateValueText';
import type { EquipmentFilterState } from './useEquipmentFilters';

interface Chip {
  key: string;
  label: string;
  /** What takes the filter away. */
  without: Partial<EquipmentFilters>;
}

/** What is in force while the panel is folded. */
export function FilterSummary(props: EquipmentFilterState) {
  const { change, clearPanel, activeCount } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const chips = useChips(props);
  if (chips.length === 0) return null;
  return (
    <ScrollView horizontal showsHorizontalScrollIndicator={false} style={styles.row}>
      {chips.map(({ key, label, without }) => (
        <Pressable
          key={key}
          role="button"
          aria-label={t('common.labelled', { label: t('common.remove'), value: label })}
          onPress={() => {
            haptics.light();
            change(without);
          }}
          style={styles.reach}
        >
          <View style={styles.chip}>
            <Text style={styles.text}>{label}</Text>
            <CloseIcon size={14} color={colors.textSecondary} />
          </View>
        </Pressable>
      ))}
      {activeCount > 0 && (
        <Pressable role="button" onPress={clearPanel} style={[styles.reach, styles.clear]}>
          <Text style={[styles.text, { color: colors.textAccent }]}>
            {t('common.clearFilters')}
          </Text>
        </Pressable>
      )}
    </ScrollView>
  );
}

function useChips({ records, filters, found, facets }: EquipmentFilterState): Chip[] {
  const { t } = useTranslation();
  const { athleteId, customFilters, sort } = filters;
  const labelled = (label: string, value: string) => t('common.labelled', { label, value });
  const chips: Chip[] = [];
  if (athleteId !== null) {
    const [athlete] = rowsBy(records.athletes, 'id', athleteId);
    const name = athlete ? athleteName(athlete) : t('common.athlete');
    const label = athleteId === IN_CABINET ? t('equipment.inCabinet') : name;
    chips.push({ key: 'athlete', label, without: { athleteId: null } });
  }
  for (const [key, values] of Object.entries(customFilters)) {
    const field = facets.find((facet) => facet.field.key === key)?.field;
    const label = field
      ? labelled(
          t(field.labelKey),
          values.map((value) => templateValueText(t, field, value)).join(', '),
        )
      : values.join(', ');
    const without = { customFilters: toggleCustomFieldFilter(customFilters, key, null) };
    chips.push({ key, label, without });
  }
  if (found.weight !== null) {
    const label = labelled(t('equipment.skierWeight'), `${formatNumber(found.weight)} kg`);
    chips.push({ key: 'weight', label, without: { weight: '' } });
  }
  if (sort !== noFilters.sort) {
    const label = labelled(t('equipment.sortBy'), t(equipmentSortLabelKey(sort)));
    chips.push({ key: 'sort', label, without: { sort: noFilters.sort } });
  }
  return chips;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexGrow: 0, marginHorizontal: -spacing.xs, marginBottom: spacing.sm },
    reach: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.xs },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 36,
      paddingHorizontal: 12,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    text: { ...typography.caption, color: colors.text },
    clear: { paddingHorizontal: spacing.sm },
  }),
);
