import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { DiaryComparisonAthlete } from '@/server/endpoints/diaryStatisticsCalls';
import { formatTotalDuration } from '@/shared/durations';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { Card } from '@/ui/components/Card';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';

type Figure = keyof DiaryComparisonAthlete['metrics'];

/** A card for each figure, with a bar for each athlete. */
export function ComparedFigures({ athletes }: { athletes: DiaryComparisonAthlete[] }) {
  const { t } = useTranslation();
  const colors = useColors();
  const styles = useStyles();
  const largest = (figure: Figure) =>
    Math.max(0, ...athletes.map(({ metrics }) => metrics[figure]));
  const cards: {
    figure: Figure;
    title: string;
    color: string;
    full: number;
    write: (value: number) => string;
  }[] = [
    {
      figure: 'total_distance',
      title: t('diary.stats.totalDistance'),
      color: colors.textAccent,
      full: largest('total_distance'),
      write: (km) => `${formatNumber(rounded(km, 10), 1)} km`,
    },
    {
      figure: 'total_duration',
      title: t('diary.totalDuration'),
      color: colors.success,
      full: largest('total_duration'),
      write: formatTotalDuration,
    },
    {
      figure: 'consistency_rate',
      title: t('diary.consistencyLabel'),
      color: colors.warning,
      full: 100,
      write: (percent) => formatPercent(percent),
    },
    {
      figure: 'session_count',
      title: t('diary.stats.sessions'),
      color: colors.info,
      full: largest('session_count'),
      write: String,
    },
  ];
  return (
    <View style={styles.cards}>
      {cards.map(({ figure, title, color, full, write }) => (
        <View key={figure} style={styles.cell}>
          <Card>
            <Text role="heading" aria-level={2} style={styles.title}>
              {title}
            </Text>
            {athletes.map(({ athlete_id, name, metrics }) => (
              <View key={athlete_id} style={styles.athlete}>
                <View style={styles.line}>
                  <Text numberOfLines={1} style={styles.name}>
                    {name}
                  </Text>
                  <Text style={styles.value}>{write(metrics[figure])}</Text>
                </View>
                <View style={styles.track}>
                  <View
                    style={[
                      styles.bar,
                      { width: `${share(metrics[figure], full)}%`, backgroundColor: color },
                    ]}
                  />
                </View>
              </View>
            ))}
          </Card>
        </View>
      ))}
    </View>
  );
}

const share = (value: number, full: number) =>
  full > 0 ? Math.min(100, Math.max(0, (100 * value) / full)) : 0;

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    cards: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.md },
    // Two side by side where there is room.
    cell: { flexGrow: 1, flexBasis: 300 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    athlete: { gap: spacing.xs },
    line: { flexDirection: 'row', gap: spacing.sm },
    name: { flex: 1, ...typography.caption, color: colors.textSecondary },
    value: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    track: {
      overflow: 'hidden',
      height: 10,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    bar: { height: '100%', borderRadius: borderRadius.full },
  }),
);
