import { StyleSheet, Text } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, readableOn, typography } from '@/ui/theme/tokens';
import { useHeaderRoom } from './headerRoom';

/** Points of a letter, and of what is around the text. */
const [LETTER, AROUND] = [7, 20];

/** Says in a word what a record is, beside its name. */
export function QuietBadge({ text, isMarked }: { text: string; isMarked?: boolean }) {
  const styles = useStyles();
  useHeaderRoom(text.length * LETTER + AROUND);
  return (
    <Text numberOfLines={1} style={[styles.badge, isMarked && styles.marked]}>
      {text}
    </Text>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      flexShrink: 1,
      overflow: 'hidden',
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderRadius: borderRadius.sm,
      textTransform: 'uppercase',
      fontSize: 10,
      fontWeight: typography.weights.semibold,
      color: readableOn(colors.surfaceLight, colors.textSecondary),
      backgroundColor: colors.surfaceLight,
    },
    marked: { color: colors.textDark, backgroundColor: colors.primary },
  }),
);
