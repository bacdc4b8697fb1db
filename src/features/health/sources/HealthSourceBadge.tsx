import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  source: string | null | undefined;
  size?: 'small' | 'large';
  iconOnly?: boolean;
}

/** Where an imported record comes from; nothing for one that was entered by hand. */
export function HealthSourceBadge({ source, size = 'small', iconOnly = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (source === 'manual') return null;
  const known: Partial<Record<string, { color: string; label: string }>> = {
    apple_health: { color: '#FF2D55', label: 'Apple Health' },
    health_connect: { color: '#4285F4', label: t('health.sources.healthConnect') },
  };
  const { color, label } = known[source ?? ''] ?? {
    color: colors.primary,
    label: t('health.sources.imported'),
  };
  const isLarge = size === 'large';
  return (
    <View
      role="img"
      aria-label={label}
      style={[styles.badge, isLarge && styles.large, { borderColor: color }]}
    >
      <IconHeart size={isLarge ? 16 : 12} color={color} />
      {!iconOnly && (
        <Text numberOfLines={1} style={[styles.label, isLarge && styles.largeLabel]}>
          {label}
        </Text>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      flexDirection: 'row',
      alignItems: 'center',
      alignSelf: 'flex-start',
      gap: spacing.xs,
      paddingHorizontal: 6,
      paddingVertical: 1,
      borderWidth: 1,
      borderRadius: borderRadius.full,
    },
    large: { paddingHorizontal: spacing.sm, paddingVertical: spacing.xs },
    // The sources' own colours are too pale to read on a light page.
    label: { ...typography.small, color: colors.text },
    largeLabel: { ...typography.caption, color: colors.text },
  }),
);
