import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { accuracyTone, toneColors } from '../model/displayTone';
import type { TeamFigures } from '../model/teamReports';

/** The team in four figures. */
export function TeamFigureCards({ figures }: { figures: TeamFigures }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { avg_accuracy: accuracy } = figures;
  const hasLoad = figures.total_load > 0;
  const cards = [
    {
      label: t('teamAnalytics.activeThisWeek'),
      value: figures.active,
      rest: ` / ${figures.athletes}`,
      hint: t('teamAnalytics.withSessionIn7Days'),
    },
    {
      label: t('teamAnalytics.avgAccuracy'),
      value: accuracy === null ? '—' : formatPercent(accuracy),
      color: colors[toneColors[accuracyTone(accuracy)]],
      hint: t('teamAnalytics.teamThisPeriod'),
    },
    {
      label: t('teamAnalytics.sessions'),
      value: figures.sessions_week,
      rest: ` / ${figures.sessions_month}`,
      hint: t('teamAnalytics.thisWeekMonth'),
    },
    {
      label: t('teamAnalytics.trainingLoad'),
      // As in the squad's rows: it may be that nobody shares theirs.
      value: hasLoad ? formatNumber(figures.total_load) : '—',
      rest: hasLoad && ' TSS',
      hint: hasLoad && t('teamAnalytics.kmThisPeriod', { km: figures.total_km }),
    },
  ];
  return (
    <View testID="team-overview" style={styles.cards}>
      {cards.map(({ label, value, rest, color, hint }) => (
        <View key={label} style={styles.card}>
          <Text style={styles.label}>{label}</Text>
          <Text style={[styles.value, color && { color }]}>
            {value}
            {rest && <Text style={styles.rest}>{rest}</Text>}
          </Text>
          {hint && <Text style={styles.hint}>{hint}</Text>}
        </View>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    cards: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    // Two in a row on a phone, four on a tablet.
    card: {
      flexGrow: 1,
      flexShrink: 1,
      flexBasis: 150,
      gap: 2,
      padding: spacing.md,
      borderRadius: borderRadius.lg,
      backgroundColor: colors.surface,
    },
    label: { ...typography.label, color: colors.textSecondary },
    value: { ...typography.h1, fontVariant: ['tabular-nums'], color: colors.text },
    rest: {
      ...typography.caption,
      fontWeight: typography.weights.normal,
      color: colors.textSecondary,
    },
    hint: { ...typography.small, color: colors.textSecondary },
  }),
);
