import { type PressableProps, StyleSheet } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius } from '@/ui/theme/tokens';

/** A row of a picker, around whatever it shows of the athlete. */
export function ChoiceOfAthlete(props: Omit<PressableProps, 'style'>) {
  const styles = useStyles();
  return <Pressable {...props} style={({ pressed }) => [styles.row, pressed && styles.pressed]} />;
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      paddingHorizontal: 12,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    pressed: { opacity: 0.7 },
  }),
);
