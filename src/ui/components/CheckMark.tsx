import { StyleSheet, View } from 'react-native';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';

/** Only shows whether something is ticked; what it stands in takes the taps. */
export function CheckMark({ isOn, isRound = false }: { isOn: boolean; isRound?: boolean }) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <View style={[styles.box, isRound && styles.round, isOn && styles.on]}>
      {isOn && <CheckIcon size={18} color={colors.textDark} />}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    box: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 26,
      height: 26,
      borderRadius: borderRadius.sm,
      borderWidth: 2,
      borderColor: colors.textSecondary,
    },
    round: { borderRadius: borderRadius.full },
    on: { borderColor: colors.primary, backgroundColor: colors.primary },
  }),
);
