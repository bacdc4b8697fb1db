import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimingMs } from '@/shared/durations';
import { formatPercent } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import type { PositionTiming } from '../../model/stats/timing/positionTiming';
import { TimingBlock } from './TimingBlock';

/** Milliseconds off the usual split. */
const NOTICEABLE_MS = 100;
const MIN_SHOTS_FOR_ACCURACY = 5;

export function PositionTimes({ positions }: { positions: readonly PositionTiming[] }) {
  const { t } = useTranslation();
  const styles = useStyles();
  return (
    <TimingBlock title={t('shootingTiming.shotTimingByPosition')}>
      <View style={styles.tiles}>
        {positions.map((timing) => {
          const { position, avgMs, count, accuracyAtPosition } = timing;
          const mark = markOf(timing);
          return (
            <View key={position} style={styles.tile}>
              <Text style={styles.detail}>{position}</Text>
              <Text style={[styles.time, mark && styles[mark]]}>
                {avgMs === 0 ? '-' : formatTimingMs(avgMs)}
              </Text>
              {count >= MIN_SHOTS_FOR_ACCURACY && (
                <Text style={styles.detail}>{formatPercent(rounded(accuracyAtPosition))}</Text>
              )}
              {mark && (
                <Text style={[styles.mark, styles[mark]]}>{t(`shootingTiming.${mark}`)}</Text>
              )}
            </View>
          );
        })}
      </View>
    </TimingBlock>
  );
}

function markOf({ position, avgMs, vsAverage }: PositionTiming) {
  // Mostly the time to get into position, which no split compares with.
  if (position === 1) return 'fromStart';
  if (avgMs === 0 || Math.abs(vsAverage) <= NOTICEABLE_MS) return null;
  return vsAverage < 0 ? 'fast' : 'slow';
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    tiles: { flexDirection: 'row', gap: spacing.xs },
    tile: {
      flex: 1,
      alignItems: 'center',
      gap: 2,
      paddingVertical: spacing.sm,
      borderRadius: borderRadius.md,
      backgroundColor: colors.background,
    },
    time: {
      ...typography.caption,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      color: colors.text,
    },
    detail: { fontSize: 12, color: colors.textSecondary },
    mark: {
      ...typography.badge,
      textAlign: 'center',
      color: colors.textSecondary,
    },
    fromStart: {},
    fast: { color: colors.textSuccess },
    slow: { color: colors.textWarning },
  }),
);
