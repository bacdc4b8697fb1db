import { StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

/** At the corner of the button before it: how many records it leads to. */
export function CountBadge({ count }: { count: number }) {
  const styles = useStyles();
  return (
    <Text allowFontScaling={false} style={styles.badge}>
      {count}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      position: 'absolute',
      top: -8,
      right: 4,
      overflow: 'hidden',
      minWidth: 24,
      paddingHorizontal: 6,
      borderRadius: borderRadius.full,
      pointerEvents: 'none',
      lineHeight: 22,
      textAlign: 'center',
      ...typography.small,
      fontWeight: typography.weights.bold,
      color: colors.background,
      backgroundColor: colors.text,
    },
  }),
);
