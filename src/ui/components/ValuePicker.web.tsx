import { type CSSProperties, useMemo } from 'react';
import { StyleSheet, Text, View } from 'react-native';
import { browserFont } from '@/ui/theme/browserLook';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { ValuePickerProps } from './ValuePicker.types';

/** One of many values: a wheel for a thumb, a list in a browser, where typing finds the value. */
export function ValuePicker({ label, options, value, onChange, testID }: ValuePickerProps) {
  const styles = useStyles();
  const colors = useColors();
  // Hundreds of them, and the form around is drawn with each key.
  const choices = useMemo(
    () =>
      options.map((option) => (
        <option key={option.value} value={option.value}>
          {option.label}
        </option>
      )),
    [options],
  );
  const look: CSSProperties = {
    ...selectLook,
    color: colors.text,
    borderColor: colors.surfaceLight,
    backgroundColor: colors.surface,
  };
  return (
    <View style={styles.row}>
      <select
        aria-label={label}
        value={value}
        onChange={(event) => onChange(Number(event.target.value))}
        data-testid={testID}
        style={look}
      >
        {choices}
      </select>
      <Text aria-hidden style={styles.unit}>
        {label}
      </Text>
    </View>
  );
}

const selectLook: CSSProperties = {
  flex: 1,
  minWidth: 0,
  height: 52,
  padding: `0 ${spacing.sm}px`,
  borderWidth: 1,
  borderStyle: 'solid',
  borderRadius: borderRadius.md,
  fontFamily: browserFont,
  // A smaller one makes a phone zoom in.
  fontSize: typography.body.fontSize,
};

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flex: 1, flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    unit: { ...typography.caption, color: colors.textSecondary },
  }),
);
