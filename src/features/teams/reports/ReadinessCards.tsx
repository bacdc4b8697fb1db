import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { StatsCard } from '@/ui/components/StatsCard';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { toneColors } from '../model/displayTone';
import { READINESS_LABEL_KEYS, READINESS_SHAPES, readinessTones } from '../model/readinessHeatmap';
import type { TeamAnalyticsDetail, TeamFigures } from '../model/teamReports';
import { ReadinessHeatmapGrid } from './ReadinessHeatmapGrid';

interface Props {
  report: TeamAnalyticsDetail;
  onAthletePress: (athleteId: string) => void;
}

/** How ready the athletes are today, and were in the last two weeks. */
export function ReadinessCards({ report, onAthletePress }: Props) {
  const { t } = useTranslation();
  return (
    <>
      {report.overview.readiness_n > 0 && <ReadinessToday figures={report.overview} />}
      <StatsCard
        title={t('teamAnalytics.readinessHeatmap')}
        subtitle={t('teamAnalytics.readinessHeatmapHint')}
      >
        <ReadinessHeatmapGrid heatmap={report.readiness_heatmap} onAthletePress={onAthletePress} />
      </StatsCard>
    </>
  );
}

function ReadinessToday({ figures }: { figures: TeamFigures }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <StatsCard title={t('teamAnalytics.readiness')}>
      <View style={styles.pills}>
        {(['ready', 'caution', 'rest'] as const).map((state) => {
          const color = colors[toneColors[readinessTones[state]]];
          const texts = [
            READINESS_SHAPES[state],
            figures[`readiness_${state}`],
            t(READINESS_LABEL_KEYS[state]),
          ];
          return (
            <Text key={state} style={[styles.pill, { color, backgroundColor: `${color}20` }]}>
              {texts.join(' ')}
            </Text>
          );
        })}
      </View>
      <Text style={styles.footnote}>
        {t('teamAnalytics.sharedHrvCount', { count: figures.readiness_n })}
      </Text>
    </StatsCard>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    pills: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
    pill: {
      overflow: 'hidden',
      paddingHorizontal: 12,
      paddingVertical: 6,
      borderRadius: borderRadius.full,
      ...typography.caption,
      fontWeight: typography.weights.semibold,
    },
    footnote: { ...typography.small, color: colors.textSecondary },
  }),
);
