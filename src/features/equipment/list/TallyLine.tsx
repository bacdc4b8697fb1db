import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { IN_CABINET } from '../findEquipment';
import { equipmentTally } from '../model/equipmentTally';
import type { EquipmentFilterState } from './useEquipmentFilters';

type Props = Pick<EquipmentFilterState, 'records' | 'filters' | 'change' | 'clearAll'>;

/** How much of the user's own is where. The whole and the cabinet can be pressed. */
export function TallyLine({ records, filters, change, clearAll }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { equipment, athleteEquipment } = records;
  const tally = useMemo(
    () => equipmentTally(equipment, athleteEquipment),
    [equipment, athleteEquipment],
  );
  if (tally.total === 0) return <View style={styles.none} />;
  const button = (text: string, isChosen: boolean, onPress: () => void) => (
    <Pressable {...spokenChoice(isChosen)} onPress={onPress} style={styles.button}>
      <Text style={[styles.text, styles.link, isChosen && styles.chosen]}>{text}</Text>
    </Pressable>
  );
  return (
    <View style={styles.line}>
      {button(
        t('equipment.tallyTotal', { count: tally.total }),
        filters.type === null && filters.athleteId === null,
        clearAll,
      )}
      <Text style={styles.text}>{t('equipment.tallyOut', { count: tally.out })}</Text>
      {button(
        t('equipment.tallyCabinet', { count: tally.cabinet }),
        filters.athleteId === IN_CABINET,
        () => change({ athleteId: IN_CABINET }),
      )}
      {tally.retired > 0 && (
        <Text style={styles.text}>{t('equipment.tallyRetired', { count: tally.retired })}</Text>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      columnGap: 12,
      marginBottom: spacing.xs,
    },
    // The rows keep their distance to what stands above.
    none: { height: spacing.sm },
    button: { justifyContent: 'center', minWidth: 44, minHeight: 44 },
    text: { ...typography.caption, color: colors.textSecondary },
    link: { textDecorationLine: 'underline' },
    chosen: { fontWeight: typography.weights.semibold, color: colors.textAccent },
  }),
);
