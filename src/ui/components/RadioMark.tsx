import { StyleSheet, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';

/** The ring before an option, filled while it is the chosen one. */
export function RadioMark({ isChosen, color }: { isChosen: boolean; color?: string }) {
  const styles = useStyles();
  const { textAccent } = useColors();
  const chosenColor = color ?? textAccent;
  return (
    <View style={[styles.ring, isChosen && { borderColor: chosenColor }]}>
      {isChosen && <View style={[styles.dot, { backgroundColor: chosenColor }]} />}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    ring: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 22,
      height: 22,
      borderRadius: borderRadius.full,
      borderWidth: 2,
      borderColor: colors.textSecondary,
    },
    dot: { width: 10, height: 10, borderRadius: borderRadius.full },
  }),
);
