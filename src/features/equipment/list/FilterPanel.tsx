import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { athleteName } from '@/features/athletes/model/athleteName';
import { ActionButton } from '@/ui/components/ActionButton';
import { FilterChips } from '@/ui/components/FilterChips';
import { FormField } from '@/ui/components/FormField';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { allCarriers, IN_CABINET } from '../findEquipment';
import { type CustomFieldFacet, hasWeightRange } from '../model/equipmentFilters';
import { EQUIPMENT_SORT_KEYS, equipmentSortLabelKey } from '../model/equipmentOrder';
import { templateValueText } from '../templateValueText';
import type { EquipmentFilterState } from './useEquipmentFilters';

/** By whom and by what the list is narrowed, and how it is sorted. */
export function FilterPanel(props: EquipmentFilterState) {
  'use memo';
  const { records, filters, found, facets, change, toggleField, clearPanel, activeCount } = props;
  const { type, athleteId, customFilters, weight, sort } = filters;
  const { t } = useTranslation();
  const styles = useStyles();
  const carriers = allCarriers(records);
  return (
    <View style={styles.panel}>
      <Row label={t('common.athlete')}>
        <FilterChips
          options={[
            { key: null, label: t('equipment.allAthletes') },
            { key: IN_CABINET, label: t('equipment.inCabinet') },
            ...carriers.map((athlete) => ({ key: athlete.id, label: athleteName(athlete) })),
          ]}
          selectedKey={athleteId}
          onSelect={(key) => change({ athleteId: key })}
        />
      </Row>
      {facets.map((facet) => (
        <FacetRow
          key={facet.field.key}
          facet={facet}
          values={customFilters[facet.field.key]}
          onToggle={toggleField}
        />
      ))}
      {hasWeightRange(type) && (
        <Row label={t('equipment.skierWeight')}>
          <FormField
            aria-label={t('equipment.skierWeight')}
            placeholder={t('equipment.skierWeightPlaceholder')}
            keyboardType="numbers-and-punctuation"
            value={weight}
            onChangeText={(text) => change({ weight: text })}
            style={styles.weight}
          />
        </Row>
      )}
      {found.hiddenWithoutRange > 0 && (
        <Text style={styles.note}>
          {t('equipment.hiddenWithoutWeightRange', { count: found.hiddenWithoutRange })}
        </Text>
      )}
      {records.equipment.length > 1 && (
        <View style={styles.order}>
          <Row label={t('equipment.sortBy')}>
            <FilterChips
              options={EQUIPMENT_SORT_KEYS.map((key) => ({
                key,
                label: t(equipmentSortLabelKey(key)),
              }))}
              selectedKey={sort}
              allowDeselect={false}
              onSelect={(key) => key && change({ sort: key })}
            />
          </Row>
        </View>
      )}
      {activeCount > 0 && (
        <ActionButton look="choice" label={t('common.clearFilters')} onPress={clearPanel} />
      )}
    </View>
  );
}

interface FacetProps {
  facet: CustomFieldFacet;
  values?: readonly string[];
  onToggle: (key: string, value: string | null) => void;
}

function FacetRow({ facet: { field, options }, values = [], onToggle }: FacetProps) {
  'use memo';
  const { t } = useTranslation();
  return (
    <Row label={t(field.labelKey)}>
      <FilterChips
        multiSelect
        options={[
          { key: null, label: t('common.all') },
          ...options.map((key) => ({ key, label: templateValueText(t, field, key) })),
        ]}
        selectedKeys={[...values]}
        onToggle={(value) => onToggle(field.key, value)}
      />
    </Row>
  );
}

function Row({ label, children }: { label: string; children: ReactNode }) {
  const styles = useStyles();
  const { isTablet } = useResponsive();
  return (
    <View style={isTablet && styles.beside}>
      <Text style={[styles.label, isTablet && styles.labelBeside]}>{label}</Text>
      <View style={isTablet && styles.fill}>{children}</View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    panel: {
      gap: spacing.sm,
      marginBottom: spacing.md,
      padding: spacing.md,
      borderWidth: 1,
      borderRadius: borderRadius.lg,
      borderColor: colors.border,
    },
    label: { ...typography.caption, color: colors.textSecondary },
    beside: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    labelBeside: { width: 140 },
    fill: { flex: 1 },
    weight: { width: 140 },
    note: { ...typography.caption, color: colors.textSecondary },
    order: { paddingTop: spacing.sm, borderTopWidth: 1, borderTopColor: colors.border },
  }),
);
