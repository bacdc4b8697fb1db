import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import { INTENSITY_COLORS, plannedEffortKey, rpeToIntensityLevel } from '../model/intensityLevel';

interface Props {
  /** Planned effort, 1..10. */
  rpe?: number | null;
  compact?: boolean;
}

export function IntensityChip({ rpe, compact = false }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const level = rpeToIntensityLevel(rpe);
  if (!level || rpe == null) return null;
  const color = INTENSITY_COLORS[level];
  const label = t(plannedEffortKey(rpe));
  return (
    <View
      accessible
      aria-label={label}
      style={[
        styles.chip,
        compact && styles.compactChip,
        { backgroundColor: `${color}22`, borderColor: `${color}55` },
      ]}
    >
      <View style={[styles.dot, { backgroundColor: color }]} />
      <Text
        numberOfLines={1}
        style={[
          styles.label,
          compact && styles.compactLabel,
          { color: readableOn(colors.surfaceLight, color) },
        ]}
      >
        {label}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  chip: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 6,
    paddingHorizontal: spacing.sm,
    paddingVertical: spacing.xs,
    borderRadius: borderRadius.full,
    borderWidth: 1,
  },
  compactChip: { gap: spacing.xs, paddingHorizontal: 6, paddingVertical: 2 },
  dot: { width: 6, height: 6, borderRadius: 3 },
  label: { flexShrink: 1, ...typography.small, fontWeight: typography.weights.bold },
  compactLabel: { fontSize: 12 },
});
