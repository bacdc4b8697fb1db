import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { AthleteSortOrder } from '@/features/athletes/model/rosterOrder';
import { ActionButton } from '@/ui/components/ActionButton';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { AthleteOrderChips } from '../AthleteOrderChips';

interface Props {
  count: number;
  order: AthleteSortOrder;
  onOrder: (order: AthleteSortOrder) => void;
  /** Left out for whoever may not. */
  onAdd?: () => void;
}

export function RosterHeader({ count, order, onOrder, onAdd }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <View style={styles.line}>
        <Text role="heading" style={styles.title}>{`${t('events.athletes')} (${count})`}</Text>
        {onAdd && <ActionButton look="choice" label={`+ ${t('common.add')}`} onPress={onAdd} />}
      </View>
      {count > 1 && <AthleteOrderChips order={order} onOrder={onOrder} />}
      {count === 0 && <Text style={styles.none}>{t('events.noAthletesAssigned')}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.xs, marginTop: spacing.md, marginBottom: spacing.sm },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 52 },
    title: { flex: 1, ...typography.h3, color: colors.text },
    none: { padding: spacing.lg, textAlign: 'center', color: colors.textSecondary },
  }),
);
