import { useTranslation } from 'react-i18next';
import { type StyleProp, StyleSheet, Text, type ViewStyle } from 'react-native';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** What it empties. */
  about: string;
  onPress: () => void;
  style?: StyleProp<ViewStyle>;
}

/** Empties one field of a form. */
export function ClearButton({ about, onPress, style }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const label = t('common.clear');
  return (
    <Pressable
      role="button"
      aria-label={`${label}: ${about}`}
      onPress={onPress}
      style={[styles.button, style]}
    >
      <Text style={styles.label}>{label}</Text>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      justifyContent: 'center',
      minHeight: 44,
      paddingHorizontal: spacing.sm,
      borderRadius: borderRadius.md,
    },
    label: { ...typography.caption, color: colors.textAccent },
  }),
);
