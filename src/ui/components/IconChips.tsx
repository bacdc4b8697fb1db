import type { ReactNode } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { haptics } from '@/ui/haptics';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props<Key extends string> {
  /** Spoken for the group. */
  label?: string;
  options: readonly { key: Key; label: string; icon?: (color: string) => ReactNode }[];
  value: Key | null | undefined;
  onPress: (key: Key) => void;
  /** Each chip's begins with it, and ends with its key. */
  testID?: string;
}

/** Several choices that flow over as many lines as they need; one holds. */
export function IconChips<Key extends string>(props: Props<Key>) {
  const { label: about, options, value, onPress, testID } = props;
  const styles = useStyles();
  const colors = useColors();
  return (
    <View role="group" aria-label={about} style={styles.chips}>
      {options.map(({ key, label, icon }) => {
        const isChosen = key === value;
        return (
          <Pressable
            key={key}
            {...spokenChoice(isChosen)}
            onPress={() => {
              haptics.light();
              onPress(key);
            }}
            testID={testID && `${testID}-${key}`}
            style={[styles.chip, isChosen && styles.chosen]}
          >
            {icon?.(isChosen ? colors.textDark : colors.text)}
            <Text style={[styles.label, isChosen && styles.chosenLabel]}>{label}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    chips: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    chip: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 6,
      minHeight: 44,
      paddingHorizontal: 12,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    chosen: { backgroundColor: colors.primary },
    label: { ...typography.caption, color: colors.text },
    chosenLabel: { fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);
