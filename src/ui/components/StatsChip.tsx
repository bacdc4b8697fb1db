import type { ReactNode } from 'react';
import { ActivityIndicator, StyleSheet, Text, View } from 'react-native';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface Props {
  text: string;
  isOn: boolean;
  /** Shown in place of the text. */
  isBusy?: boolean;
  /** Of a row in which exactly one is on. */
  isTab?: boolean;
  onPress: () => void;
}

/** One of the small choices above a chart. */
export function StatsChip({ text, isOn, isBusy = false, isTab = false, onPress }: Props) {
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      {...(isTab ? { role: 'tab', 'aria-selected': isOn } : spokenChoice(isOn))}
      aria-label={text}
      aria-busy={isBusy}
      onPress={onPress}
      style={styles.reach}
    >
      <View style={[styles.chip, isOn && styles.chosen]}>
        <Text style={[styles.text, isOn && styles.chosenText, isBusy && styles.hidden]}>
          {text}
        </Text>
        {isBusy && (
          <ActivityIndicator
            size="small"
            color={isOn ? colors.textDark : colors.textSecondary}
            style={StyleSheet.absoluteFill}
          />
        )}
      </View>
    </Pressable>
  );
}

/** Chips that belong together; their reach makes the gaps. */
export function StatsChips({ children, role }: { children: ReactNode; role?: 'tablist' }) {
  const styles = useStyles();
  return (
    <View role={role} style={styles.row}>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', flexWrap: 'wrap', marginHorizontal: -GAP, marginVertical: -6 },
    // Larger than the chip, for thumbs in gloves.
    reach: { justifyContent: 'center', minWidth: 44, minHeight: 44, paddingHorizontal: GAP },
    chip: {
      alignItems: 'center',
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderWidth: 1,
      borderColor: colors.surfaceLight,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    chosen: { borderColor: colors.textAccent, backgroundColor: colors.primary },
    text: {
      fontSize: 13,
      fontWeight: typography.weights.medium,
      color: readableOn(colors.surfaceLight, colors.textSecondary),
    },
    chosenText: { fontWeight: typography.weights.bold, color: colors.textDark },
    hidden: { opacity: 0 },
  }),
);

const GAP = 3;
