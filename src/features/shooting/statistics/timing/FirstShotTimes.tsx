import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimingMs } from '@/shared/durations';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import type { StanceFirstShot } from '../../model/stats/timing/rhythm';
import { TimingBlock } from './TimingBlock';

export function FirstShotTimes({ times }: { times: readonly StanceFirstShot[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <TimingBlock
      title={t('shootingTiming.timeToFirstShot')}
      notes={[t('shootingTiming.firstShotExplainer')]}
    >
      {times.map(({ stance, n, firstShot }) => (
        <View key={stance}>
          <View style={styles.row}>
            <Text style={styles.stance}>{t(`shooting.stances.${stance}`)}</Text>
            <Text style={styles.time}>{firstShot ? formatTimingMs(firstShot.avgMs) : '-'}</Text>
          </View>
          <Text style={styles.detail}>
            {[
              ...(firstShot
                ? [
                    `±${formatTimingMs(firstShot.stdDev)}`,
                    `${formatTimingMs(firstShot.fastestMs)} – ${formatTimingMs(firstShot.slowestMs)}`,
                  ]
                : [t('shootingTiming.needsThreeFirstShots')]),
              t('shootingTiming.firstShotsCount', { count: n }),
            ].join(' · ')}
          </Text>
        </View>
      ))}
    </TimingBlock>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row', alignItems: 'baseline', gap: spacing.sm },
    stance: {
      ...typography.caption,
      flex: 1,
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    time: {
      ...typography.body,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    detail: { fontSize: 12, color: colors.textSecondary },
  }),
);
