import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props<Key extends string> {
  options: readonly { key: Key; label: string }[];
  selectedKey: Key;
  onSelect: (key: Key) => void;
  /** Each option's begins with it, and ends with the option's key. */
  testID?: string;
}

/** A few choices side by side, of which one always holds. */
export function ChoiceRow<Key extends string>(props: Props<Key>) {
  const { options, selectedKey, onSelect, testID } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <View style={styles.row}>
      {options.map(({ key, label }) => {
        const isSelected = key === selectedKey;
        return (
          <Pressable
            key={key}
            role="button"
            aria-label={isSelected ? `${label}, ${t('common.selected')}` : label}
            testID={testID && `${testID}-${key}`}
            onPress={() => onSelect(key)}
            style={[styles.option, isSelected && styles.selected]}
          >
            <Text style={[styles.label, isSelected && styles.selectedLabel]}>{label}</Text>
          </Pressable>
        );
      })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', gap: spacing.xs },
    // Wide as its word needs, wider where there is room.
    option: {
      flexGrow: 1,
      flexShrink: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 48,
      paddingHorizontal: 2,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surface,
    },
    selected: { borderColor: colors.primary },
    label: { fontSize: 13, textAlign: 'center', color: colors.text },
    selectedLabel: { fontWeight: typography.weights.bold, color: colors.textAccent },
  }),
);
