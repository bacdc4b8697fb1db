import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { balancedLines } from '@/ui/balancedLines';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { Pressable } from './Pressable';

interface ChoiceRowOption<Key> {
  key: Key;
  label: string;
  /** For screen readers, where the label alone says too little. */
  spoken?: string;
  /** Below the label. */
  detail?: string;
  /** Fills the option while it is selected. */
  color?: string;
}

interface Props<Key extends string | number> {
  options: readonly ChoiceRowOption<Key>[];
  /** Null while nothing is chosen. */
  selectedKey: Key | null;
  onSelect: (key: Key) => void;
  /** What the choice is about, spoken before each label. */
  about?: string;
  disabled?: boolean;
  /** Each option's begins with it, and ends with the option's key. */
  testID?: string;
}

/** A few choices side by side, of which one holds. */
export function ChoiceRow<Key extends string | number>(props: Props<Key>) {
  const { options, selectedKey, onSelect, about, disabled, testID } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const optionButton = ({ key, label, spoken = label, detail, color }: ChoiceRowOption<Key>) => {
    const isSelected = key === selectedKey;
    const name = about ? `${about}: ${spoken}` : spoken;
    return (
      <Pressable
        key={key}
        role="button"
        aria-label={isSelected ? `${name}, ${t('common.selected')}` : name}
        testID={testID && `${testID}-${key}`}
        disabled={disabled}
        onPress={() => onSelect(key)}
        style={[
          styles.option,
          detail ? styles.explained : null,
          isSelected && styles.selected,
          isSelected && color ? { borderColor: color, backgroundColor: color } : null,
        ]}
      >
        <Text
          style={[
            styles.label,
            isSelected && styles.selectedLabel,
            isSelected && color ? styles.filledLabel : null,
          ]}
        >
          {label}
        </Text>
        {detail && <Text style={styles.detail}>{detail}</Text>}
      </Pressable>
    );
  };
  return (
    <View style={styles.row}>
      {balancedLines(options).map((line) => (
        <View key={line[0]?.key} style={[styles.row, styles.line, { flexGrow: line.length }]}>
          {line.map(optionButton)}
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.xs },
    line: { flexShrink: 1 },
    // Wide as its word needs, wider where there is room.
    option: {
      flexGrow: 1,
      flexShrink: 1,
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 44,
      minHeight: 48,
      paddingHorizontal: 2,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
      backgroundColor: colors.surface,
    },
    explained: { flexBasis: 0, gap: 2, paddingHorizontal: spacing.sm, paddingVertical: 12 },
    selected: { borderColor: colors.textAccent },
    label: { fontSize: 13, textAlign: 'center', color: colors.text },
    detail: { ...typography.small, textAlign: 'center', color: colors.textSecondary },
    selectedLabel: { fontWeight: typography.weights.bold, color: colors.textAccent },
    filledLabel: { color: colors.textDark },
  }),
);
