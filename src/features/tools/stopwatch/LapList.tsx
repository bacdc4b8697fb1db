import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { FlatList, StyleSheet, Text, View } from 'react-native';
import { formatLapTime } from '@/shared/durations';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { LapRow, NOTE_BUTTON, useLapCells } from './LapRow';
import type { LapFigures, StopwatchLap } from './model/stopwatchState';
import type { StopwatchSettings } from './model/stopwatchStorage';

interface Props extends LapFigures {
  laps: readonly StopwatchLap[];
  settings: StopwatchSettings;
  onEditNote: (lap: StopwatchLap) => void;
}

/** Newest first. */
export const LapList = memo(function LapList(props: Props) {
  const { laps, settings, bestLapMs, worstLapMs, averageLapMs, onEditNote } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const newestFirst = useMemo(() => [...laps].reverse(), [laps]);
  const markOf = ({ lap_time_ms }: StopwatchLap) => {
    if (!settings.showBestWorst) return undefined;
    if (lap_time_ms === bestLapMs) return 'best';
    return lap_time_ms === worstLapMs ? 'worst' : undefined;
  };
  return (
    <View style={styles.card}>
      {laps.length > 0 && <Heads settings={settings} />}
      <FlatList
        data={newestFirst}
        keyExtractor={({ lap_number }) => String(lap_number)}
        // Marks and columns change without the laps.
        extraData={props}
        renderItem={({ item }) => (
          <LapRow
            lap={item}
            mark={markOf(item)}
            settings={settings}
            firstLapTotalMs={laps[0]?.total_time_ms}
            onEditNote={onEditNote}
          />
        )}
        ListEmptyComponent={<Text style={styles.empty}>{t('stopwatch.noLaps')}</Text>}
        ListFooterComponent={
          settings.showAverage && averageLapMs !== null ? (
            <View style={styles.average}>
              <Text style={styles.averageLabel}>
                {t('common.labelled', { label: t('stopwatch.average'), value: '' }).trim()}
              </Text>
              <Text style={styles.averageTime}>{formatLapTime(averageLapMs)}</Text>
            </View>
          ) : undefined
        }
      />
    </View>
  );
});

function Heads({ settings }: Pick<Props, 'settings'>) {
  const { t } = useTranslation();
  const styles = useStyles();
  const cells = useLapCells();
  const { isTablet, isLandscape } = useResponsive();
  const size = !isTablet && isLandscape && styles.smallHead;
  const head = (text: string, style: object) => (
    <Text numberOfLines={1} style={[styles.head, size, style]}>
      {text}
    </Text>
  );
  return (
    <View style={[cells.row, styles.heads]}>
      {head('#', cells.number)}
      {settings.showLapTime && head(t('stopwatch.lapTime'), cells.time)}
      {settings.showTotalTime && head(t('stopwatch.total'), cells.time)}
      {settings.showDeltaFirst && head(t('stopwatch.delta'), cells.delta)}
      {isTablet && head(t('stopwatch.note'), cells.note)}
      <View style={{ width: NOTE_BUTTON }} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    card: { flex: 1, overflow: 'hidden', borderRadius: 12, backgroundColor: colors.surface },
    heads: { minHeight: 36, backgroundColor: colors.surfaceLight },
    head: {
      ...typography.small,
      fontWeight: typography.weights.semibold,
      textTransform: 'uppercase',
      color: colors.text,
    },
    smallHead: { fontSize: typography.sizes.xs },
    empty: {
      padding: spacing.xl,
      textAlign: 'center',
      ...typography.caption,
      color: colors.textSecondary,
    },
    average: {
      flexDirection: 'row',
      justifyContent: 'center',
      gap: spacing.sm,
      padding: 12,
      backgroundColor: colors.surfaceLight,
    },
    averageLabel: { ...typography.caption, color: colors.text },
    averageTime: {
      ...typography.caption,
      fontWeight: typography.weights.semibold,
      fontVariant: ['tabular-nums'],
      color: colors.textAccent,
    },
  }),
);
