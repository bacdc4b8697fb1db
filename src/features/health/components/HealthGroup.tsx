import { Children, cloneElement, isValidElement, type ReactNode } from 'react';
import { type StyleProp, StyleSheet, Text, View, type ViewStyle } from 'react-native';
import { titleLine } from '@/ui/components/titleLine';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

interface Props {
  title: string;
  icon?: ReactNode;
  /** At the right of the title. */
  action?: ReactNode;
  twoColumns: boolean;
  /** Below the cards. */
  footer?: ReactNode;
  testID?: string;
  /** Cards that take a `style`; those left out leave no gap. */
  children?: ReactNode;
}

/** Cards that belong together; nothing at all when there are none. */
export function HealthGroup(props: Props) {
  const { title, icon, action, twoColumns, footer, testID, children } = props;
  const styles = useStyles();
  const cards = Children.toArray(children).filter((child) =>
    isValidElement<{ style?: StyleProp<ViewStyle> }>(child),
  );
  if (cards.length === 0 && !footer) return null;
  const perRow = twoColumns ? 2 : 1;
  const rows = Array.from({ length: Math.ceil(cards.length / perRow) }, (_, row) =>
    cards.slice(row * perRow, (row + 1) * perRow),
  );
  return (
    <View testID={testID} style={styles.group}>
      <View style={[titleLine.line, styles.heading]}>
        {icon}
        <Text
          role="heading"
          aria-level={2}
          numberOfLines={2}
          style={[titleLine.title, styles.title]}
        >
          {title}
        </Text>
        {action}
      </View>
      {rows.map((row, index) => (
        <View key={row[0]!.key} testID={testID && `${testID}-row-${index}`} style={styles.row}>
          {row.map((card) => cloneElement(card, { style: styles.card }))}
        </View>
      ))}
      {footer}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    group: { gap: spacing.md, marginBottom: spacing.sm },
    // A line that can wrap stands at the top of its place otherwise.
    heading: { alignContent: 'center', minHeight: 44 },
    title: { ...typography.h3, color: colors.text },
    row: { flexDirection: 'row', gap: spacing.md },
    // As high as its neighbour, and never wider than its half.
    card: { flex: 1, minWidth: 0 },
  }),
);
