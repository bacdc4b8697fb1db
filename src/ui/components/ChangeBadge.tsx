import IconTrendingDown from '@tabler/icons-react-native/IconTrendingDown';
import IconTrendingUp from '@tabler/icons-react-native/IconTrendingUp';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { PeriodChange } from '@/ui/periodChange';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, typography } from '@/ui/theme/tokens';

interface Props {
  change: PeriodChange | null;
  /** As with misses: the colours change places. */
  isLessBetter?: boolean;
}

/** Whether it was more or less than in the period before. */
export function ChangeBadge({ change, isLessBetter = false }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  if (!change) return null;
  const tone = change.isPositive !== isLessBetter ? colors.success : colors.error;
  const color = change.text ? tone : colors.textSecondary;
  const Icon = change.isPositive ? IconTrendingUp : IconTrendingDown;
  return (
    <View style={[styles.badge, { backgroundColor: `${color}20` }]}>
      {change.text && <Icon size={14} color={color} />}
      <Text style={[styles.text, { color: readableOn(colors.surfaceLight, color) }]}>
        {change.text ?? t('diary.stats.noActivity')}
      </Text>
    </View>
  );
}

const styles = StyleSheet.create({
  badge: {
    flexDirection: 'row',
    alignItems: 'center',
    alignSelf: 'flex-start',
    gap: 4,
    paddingHorizontal: 8,
    paddingVertical: 3,
    borderRadius: borderRadius.full,
  },
  text: { fontSize: 12, fontWeight: typography.weights.semibold },
});
