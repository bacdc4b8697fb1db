import type { TFunction } from 'i18next';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, getContrastTextColor, type Palette, typography } from '@/ui/theme/tokens';
import type { WeekIntensity } from '../model/trainingPlan';

const colorOf = (colors: Palette): Record<WeekIntensity, string> => ({
  very_low: colors.success,
  low: '#4CAF50',
  medium: colors.warning,
  high: '#FF9800',
  very_high: colors.error,
});

export function intensityName(t: TFunction, intensity: WeekIntensity): string {
  return t(`trainingPlans.intensity.${intensity}`, { defaultValue: intensity });
}

/** How hard a week is, by colour and first letter. */
export function WeekIntensityBadge({ intensity }: { intensity: WeekIntensity | undefined }) {
  const { t } = useTranslation();
  const colors = useColors();
  if (!intensity) return null;
  const name = intensityName(t, intensity);
  const ground = colorOf(colors)[intensity] ?? colors.surfaceLight;
  return (
    <Text
      role="img"
      aria-label={name}
      style={[styles.badge, { backgroundColor: ground, color: getContrastTextColor(ground) }]}
    >
      {name.charAt(0).toUpperCase()}
    </Text>
  );
}

const styles = StyleSheet.create({
  badge: {
    overflow: 'hidden',
    width: 24,
    borderRadius: borderRadius.full,
    ...typography.small,
    lineHeight: 24,
    textAlign: 'center',
    fontWeight: typography.weights.bold,
  },
});
