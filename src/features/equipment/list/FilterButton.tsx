import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { CountBadge } from '@/ui/components/CountBadge';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  count: number;
  isOpen: boolean;
  onPress: () => void;
}

/** Opens the panel; the number says how much is filtered. */
export function FilterButton({ count, isOpen, onPress }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <Pressable
      role="button"
      aria-expanded={isOpen}
      aria-label={count > 0 ? t('equipment.filtersActive', { count }) : t('equipment.filters')}
      onPress={onPress}
      style={[styles.button, isOpen && styles.open]}
    >
      <Text style={[styles.text, isOpen && styles.openText]}>{t('equipment.filters')}</Text>
      {count > 0 && <CountBadge count={count} />}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    button: {
      alignItems: 'center',
      justifyContent: 'center',
      minHeight: 48,
      paddingHorizontal: spacing.md,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    open: { backgroundColor: colors.primary },
    text: { ...typography.caption, fontWeight: typography.weights.semibold, color: colors.text },
    openText: { color: colors.textDark },
  }),
);
