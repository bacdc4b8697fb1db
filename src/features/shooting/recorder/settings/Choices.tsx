import { Pressable, StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Choice<Value> {
  value: Value;
  title: string;
  description?: string;
}

interface Props<Value> {
  label: string;
  choices: readonly Choice<Value>[];
  selected: Value;
  onSelect: (value: Value) => void;
}

/** Buttons side by side, one of which is chosen. */
export function Choices<Value extends string | number>(props: Props<Value>) {
  const styles = useStyles();
  return (
    <View role="radiogroup" aria-label={props.label} style={styles.row}>
      {props.choices.map(({ value, title, description }) => {
        const isSelected = value === props.selected;
        return (
          <Pressable
            key={value}
            role="radio"
            aria-label={title}
            aria-checked={isSelected}
            accessibilityHint={description}
            onPress={() => props.onSelect(value)}
            style={[styles.choice, description && styles.even, isSelected && styles.selected]}
          >
            <Text style={[styles.title, isSelected && styles.selectedText]}>{title}</Text>
            {description && (
              <Text style={[styles.description, isSelected && styles.selectedText]}>
                {description}
              </Text>
            )}
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', gap: spacing.sm },
    choice: {
      flexGrow: 1,
      alignItems: 'center',
      justifyContent: 'center',
      gap: 2,
      minWidth: 40,
      minHeight: 48,
      padding: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    even: { flexBasis: 0, justifyContent: 'flex-start', paddingVertical: 12 },
    selected: { backgroundColor: colors.primary },
    title: {
      textAlign: 'center',
      fontSize: 15,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    description: { textAlign: 'center', ...typography.small, color: colors.textSecondary },
    selectedText: { color: colors.textDark },
  }),
);
