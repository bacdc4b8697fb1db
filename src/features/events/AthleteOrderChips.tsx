import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { ATHLETE_SORT_ORDERS, type AthleteSortOrder } from '@/features/athletes/model/rosterOrder';
import { FilterChips } from '@/ui/components/FilterChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** Those that the list has something for. */
  orders?: readonly AthleteSortOrder[];
  order: AthleteSortOrder;
  onOrder: (order: AthleteSortOrder) => void;
}

const orderTexts = {
  bib: 'events.sortByBib',
  lastname: 'events.sortByLastname',
  firstname: 'events.sortByFirstname',
} as const;

/** How a list of athletes is sorted. */
export function AthleteOrderChips({ orders = ATHLETE_SORT_ORDERS, order, onOrder }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View>
      <Text style={styles.caption}>{t('common.labelFor', { label: t('events.sortBy') })}</Text>
      <FilterChips
        allowDeselect={false}
        options={orders.map((key) => ({ key, label: t(orderTexts[key]) }))}
        selectedKey={order}
        onSelect={(key) => key && onOrder(key)}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    caption: { ...typography.caption, marginTop: spacing.sm, color: colors.textSecondary },
  }),
);
