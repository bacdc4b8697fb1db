import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { CardStrip } from '@/ui/components/CardStrip';
import { CheckIcon } from '@/ui/icons/actionIcons';
import { ChartIcon } from '@/ui/icons/areaIcons';
import { InfoIcon, WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, readableOn, spacing, typography } from '@/ui/theme/tokens';
import type { ShootingInsight } from '../model/stats/shootingInsight';
import { insightTexts } from './insightTexts';

interface Props {
  insight: ShootingInsight;
  /** In one row, without its figures. */
  compact?: boolean;
}

const looks = {
  weakness: { tone: 'error', Icon: WarningIcon },
  strength: { tone: 'success', Icon: CheckIcon },
  trend: { tone: 'textAccent', Icon: ChartIcon },
  consistency: { tone: 'info', Icon: InfoIcon },
  suggestion: { tone: 'warning', Icon: InfoIcon },
  tip: { tone: 'warning', Icon: InfoIcon },
} as const;

const priorities = {
  high: 'stats.priorityHigh',
  medium: 'stats.priorityMedium',
  low: 'stats.priorityLow',
} as const;

/** One finding about how somebody shoots. */
export function InsightCard({ insight, compact = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { tone, Icon } = looks[insight.type];
  const color = colors[tone];
  const { title, description } = insightTexts(t, insight);
  if (compact) {
    return (
      <View style={styles.compact}>
        <CardStrip color={color} />
        <View style={[styles.icon, styles.smallIcon]}>
          <Icon size={16} color={color} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={1} style={styles.title}>
            {title}
          </Text>
          <Text numberOfLines={2} style={styles.description}>
            {description}
          </Text>
        </View>
      </View>
    );
  }
  const { accuracy, comparison, shotPosition } = insight.data ?? {};
  const figures = [
    { label: t('stats.accuracy'), value: percentText(accuracy) },
    { label: t('stats.comparison'), value: percentText(comparison) },
    { label: t('shooting.shot'), value: shotPosition && `#${shotPosition}` },
  ].filter(({ value }) => value);
  return (
    <View accessible role="note" aria-label={`${title}. ${description}`} style={styles.card}>
      <CardStrip color={color} />
      <View style={styles.header}>
        <View style={styles.icon}>
          <Icon size={20} color={color} />
        </View>
        <Text style={[styles.title, styles.texts]}>{title}</Text>
        <Text
          style={[
            styles.priority,
            { color: readableOn(colors.surfaceLight, color), backgroundColor: `${color}20` },
          ]}
        >
          {t(priorities[insight.severity])}
        </Text>
      </View>
      <Text style={styles.description}>{description}</Text>
      {figures.length > 0 && (
        <View style={styles.figures}>
          {figures.map(({ label, value }) => (
            <View key={label}>
              <Text style={styles.label}>{label}</Text>
              <Text style={styles.value}>{value}</Text>
            </View>
          ))}
        </View>
      )}
    </View>
  );
}

const percentText = (value: number | undefined) =>
  value === undefined ? undefined : formatPercent(rounded(value, 10), 1);

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: {
      gap: spacing.sm,
      padding: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    compact: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      padding: spacing.sm,
      paddingLeft: 12,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    icon: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 32,
      height: 32,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    smallIcon: { width: 24, height: 24 },
    texts: { flex: 1 },
    title: { ...typography.caption, fontWeight: typography.weights.bold, color: colors.text },
    priority: {
      flexShrink: 0,
      overflow: 'hidden',
      paddingHorizontal: 8,
      paddingVertical: 3,
      borderRadius: borderRadius.sm,
      ...typography.badge,
      textTransform: 'uppercase',
    },
    description: { ...typography.caption, lineHeight: 20, color: colors.textSecondary },
    figures: {
      flexDirection: 'row',
      gap: spacing.lg,
      paddingTop: spacing.sm,
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
    },
    label: { ...typography.label, color: colors.textSecondary },
    value: { ...typography.body, fontWeight: typography.weights.bold, color: colors.text },
  }),
);
