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
  /** Both left out for whoever may not. */
  onAdd?: () => void;
  onImport?: () => void;
}

export function RosterHeader({ count, order, onOrder, onAdd, onImport }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <View style={styles.line}>
        <Text
          role="heading"
          aria-level={2}
          style={styles.title}
        >{`${t('events.athletes')} (${count})`}</Text>
        <View style={styles.buttons}>
          {onImport && (
            <ActionButton
              look="choice"
              label={t('events.startListImport.action')}
              onPress={onImport}
            />
          )}
          {onAdd && <ActionButton look="choice" label={`+ ${t('common.add')}`} onPress={onAdd} />}
        </View>
      </View>
      {count > 1 && <AthleteOrderChips order={order} onOrder={onOrder} />}
      {count === 0 && <Text style={styles.none}>{t('events.noAthletesAssigned')}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.xs, marginTop: spacing.md, marginBottom: spacing.sm },
    // In long languages the buttons go below the title.
    line: {
      flexDirection: 'row',
      flexWrap: 'wrap',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 52,
    },
    buttons: { flexShrink: 1, flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    title: { flexGrow: 1, ...typography.h3, color: colors.text },
    none: { padding: spacing.lg, textAlign: 'center', color: colors.textSecondary },
  }),
);
