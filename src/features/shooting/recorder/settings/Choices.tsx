import { StyleSheet, Text, View } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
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
            style={[styles.choice, description && styles.described, isSelected && styles.selected]}
          >
            <Text
              style={[
                styles.title,
                description && styles.describedTitle,
                isSelected && styles.selectedTitle,
              ]}
            >
              {title}
            </Text>
            {description && (
              <Text style={[styles.description, isSelected && styles.selectedDescription]}>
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
      padding: 6,
      borderRadius: borderRadius.md,
      borderWidth: 2,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.background,
    },
    described: { flexBasis: 0, justifyContent: 'flex-start', paddingVertical: 10 },
    selected: { borderColor: colors.primary, backgroundColor: colors.primary },
    title: {
      textAlign: 'center',
      fontSize: 15,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    describedTitle: { fontSize: 13 },
    description: { textAlign: 'center', fontSize: 11, color: colors.textSecondary },
    selectedTitle: { color: colors.textDark },
    selectedDescription: { opacity: 0.8, color: colors.textDark },
  }),
);
