import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { formatTimingMs } from '@/shared/durations';
import { Figures } from '@/ui/components/Figures';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import {
  MIN_TIMED_SHOTS,
  type ShootingTimingAnalysis,
} from '../../model/stats/timing/analyzeShootingTiming';
import { FirstShotTimes } from './FirstShotTimes';
import { OptimalPace } from './OptimalPace';
import { PositionTimes } from './PositionTimes';
import { RhythmScores } from './RhythmScores';
import { TimingBlock } from './TimingBlock';
import { TimingInsights } from './TimingInsights';
import { TimingTrend } from './TimingTrend';

/** How fast and how evenly an athlete shoots; nothing while too few shots were timed. */
export function TimingProgressCard({ analysis }: { analysis: ShootingTimingAnalysis }) {
  const { rhythmByStance, firstShotByStance, positionTiming, insights } = analysis;
  const { optimalPace, progress } = analysis;
  if (analysis.totalWithSplits < MIN_TIMED_SHOTS) return null;
  return (
    <View style={styles.blocks}>
      <Splits {...analysis} />
      {rhythmByStance.length > 0 && <RhythmScores rhythms={rhythmByStance} />}
      {firstShotByStance.length > 0 && <FirstShotTimes times={firstShotByStance} />}
      {positionTiming.length > 0 && <PositionTimes positions={positionTiming} />}
      {optimalPace && optimalPace.confidence !== 'low' && <OptimalPace pace={optimalPace} />}
      {progress && <TimingTrend progress={progress} />}
      {insights.length > 0 && <TimingInsights insights={insights.slice(0, 3)} />}
    </View>
  );
}

function Splits(analysis: ShootingTimingAnalysis) {
  const { t } = useTranslation();
  const colors = useColors();
  const { totalShotToShot, avgSplitMs, fastestSplitMs, slowestSplitMs } = analysis;
  const figures =
    totalShotToShot === 0
      ? [
          {
            value: '—',
            label: t('shootingTiming.noShotToShotInterval'),
            color: colors.textSecondary,
          },
        ]
      : [
          { value: formatTimingMs(avgSplitMs), label: t('shootingTiming.avgSplit') },
          {
            value: formatTimingMs(fastestSplitMs),
            label: t('shootingTiming.fastest'),
            color: colors.success,
          },
          {
            value: formatTimingMs(slowestSplitMs),
            label: t('shootingTiming.slowest'),
            color: colors.warning,
          },
        ];
  return (
    <TimingBlock notes={[t('shootingTiming.shotToShotOnly')]}>
      <Figures figures={figures} />
    </TimingBlock>
  );
}

const styles = StyleSheet.create({ blocks: { gap: spacing.lg } });
