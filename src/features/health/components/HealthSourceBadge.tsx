import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';

interface Props {
  /** As the record has it. */
  source: string;
  size?: 'small' | 'large';
  iconOnly?: boolean;
}

const brands: Record<string, { color: string; label: 'appleHealth' | 'healthConnect' }> = {
  apple_health: { color: '#FF2D55', label: 'appleHealth' },
  health_connect: { color: '#4285F4', label: 'healthConnect' },
};

/** Where an imported record came from; nothing for what was typed. */
export function HealthSourceBadge({ source, size = 'small', iconOnly = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  if (source === 'manual') return null;
  const { color, label } = brands[source] ?? { color: colors.textAccent, label: 'imported' };
  const text = t(`health.sources.${label}`);
  return (
    <View
      role="img"
      aria-label={text}
      style={[styles.badge, size === 'large' && styles.large, { borderColor: color }]}
    >
      <IconHeart size={size === 'large' ? 16 : 12} color={color} />
      {!iconOnly && <Text style={styles.text}>{text}</Text>}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 4,
      paddingHorizontal: 6,
      paddingVertical: 2,
      borderWidth: 1,
      borderRadius: borderRadius.sm,
    },
    large: { paddingHorizontal: 10, paddingVertical: 4 },
    text: { ...typography.small, color: colors.textSecondary },
  }),
);
