import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ATHLETE_SORT_ORDERS, type AthleteSortOrder } from '@/features/athletes/model/rosterOrder';
import { ActionButton } from '@/ui/components/ActionButton';
import { FilterChips } from '@/ui/components/FilterChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  count: number;
  order: AthleteSortOrder;
  onOrder: (order: AthleteSortOrder) => void;
  /** Left out for whoever may not. */
  onAdd?: () => void;
}

const orderTexts = {
  bib: 'events.sortByBib',
  lastname: 'events.sortByLastname',
  firstname: 'events.sortByFirstname',
} as const;

export function RosterHeader({ count, order, onOrder, onAdd }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.block}>
      <View style={styles.line}>
        <Text role="heading" style={styles.title}>{`${t('events.athletes')} (${count})`}</Text>
        {onAdd && <ActionButton look="choice" label={`+ ${t('common.add')}`} onPress={onAdd} />}
      </View>
      {count > 1 && (
        <View>
          <Text style={styles.caption}>{`${t('events.sortBy')}:`}</Text>
          <FilterChips
            allowDeselect={false}
            options={ATHLETE_SORT_ORDERS.map((key) => ({ key, label: t(orderTexts[key]) }))}
            selectedKey={order}
            onSelect={(key) => key && onOrder(key)}
          />
        </View>
      )}
      {count === 0 && <Text style={styles.none}>{t('events.noAthletesAssigned')}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.xs, marginTop: spacing.md, marginBottom: spacing.sm },
    line: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 52 },
    title: { flex: 1, ...typography.h3, color: colors.text },
    caption: { ...typography.caption, color: colors.textSecondary },
    none: { padding: spacing.lg, textAlign: 'center', color: colors.textSecondary },
  }),
);
