import { StyleSheet, Text } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  label: string;
  /** For a button that can be on. */
  isChosen?: boolean;
  onPress: () => void;
  testID?: string;
}

/** A preset, or a step up: several stand beside or below a field. */
export function SmallButton({ label, isChosen, onPress, testID }: Props) {
  const styles = useStyles();
  return (
    <Pressable
      {...(isChosen === undefined ? { role: 'button' } : spokenChoice(isChosen))}
      onPress={() => {
        haptics.light();
        onPress();
      }}
      testID={testID}
      style={[styles.button, isChosen && styles.chosen]}
    >
      <Text style={[styles.label, isChosen && styles.chosenLabel]}>{label}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      flexGrow: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 44,
      minHeight: 44,
      paddingHorizontal: spacing.xs,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surfaceLight,
    },
    chosen: { borderColor: colors.textAccent, backgroundColor: colors.primaryLight },
    label: { ...typography.caption, fontWeight: typography.weights.medium, color: colors.text },
    chosenLabel: { fontWeight: typography.weights.bold, color: colors.textAccent },
  }),
);
