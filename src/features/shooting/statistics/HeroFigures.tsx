import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { CardStrip } from '@/ui/components/CardStrip';
import { ChangeBadge } from '@/ui/components/ChangeBadge';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import type { PeriodChange } from '@/ui/periodChange';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

interface Props {
  /** Whole percent. */
  accuracy: number;
  misses: string;
  sessions: number;
  shots: number;
  /** Against the period before. */
  changes: { accuracy: PeriodChange | null; misses: PeriodChange | null };
  /** Where two rows are needed. */
  hasShortLabels?: boolean;
}

/** From here on all four stand in one row. */
const ROW_WIDTH = 780;

/** The period in four figures, the two large ones against the period before. */
export function HeroFigures(props: Props) {
  const { accuracy, misses, sessions, shots, changes, hasShortLabels = false } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { width, onLayout } = useMeasuredWidth();
  const isOneRow = width >= ROW_WIDTH;
  return (
    <View testID="stats-figures" onLayout={onLayout} style={[styles.block, isOneRow && styles.row]}>
      <View style={styles.row}>
        <View style={styles.card}>
          <CardStrip color={colors.textAccent} />
          <Text numberOfLines={2} style={styles.label}>
            {t('stats.avgAccuracy')}
          </Text>
          <Text style={styles.large}>{formatPercent(accuracy)}</Text>
          <ChangeBadge change={changes.accuracy} />
        </View>
        <View style={styles.card}>
          <CardStrip color={colors.warning} />
          <Text numberOfLines={2} style={styles.label}>
            {t(hasShortLabels && !isOneRow ? 'stats.avgMisses' : 'stats.avgMissesPerSession')}
          </Text>
          <Text style={styles.large}>{misses}</Text>
          <ChangeBadge isLessBetter change={changes.misses} />
        </View>
      </View>
      <View style={styles.row}>
        <View style={[styles.card, styles.small]}>
          <Text style={styles.value}>{formatNumber(sessions)}</Text>
          <Text style={styles.name}>{t('shooting.shootings', { count: sessions })}</Text>
        </View>
        <View style={[styles.card, styles.small]}>
          <Text style={styles.value}>{formatNumber(shots)}</Text>
          <Text style={styles.name}>{t('stats.totalShots')}</Text>
        </View>
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    block: { gap: spacing.sm },
    row: { flexGrow: 1, flexDirection: 'row', gap: spacing.sm },
    card: {
      overflow: 'hidden',
      flex: 1,
      gap: spacing.xs,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    small: { alignItems: 'center', justifyContent: 'center' },
    label: { ...typography.label, color: colors.textSecondary },
    large: { fontSize: 32, fontWeight: typography.weights.bold, color: colors.text },
    value: { ...typography.h3, color: colors.text },
    name: { fontSize: 12, textAlign: 'center', color: colors.textSecondary },
  }),
);
