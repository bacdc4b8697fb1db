import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatLapTime, formatStopwatchTime } from '@/shared/durations';
import { useMeasuredSize } from '@/ui/hooks/useMeasuredSize';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { LINE_HEIGHT } from '../model/digits';
import { displaySizes } from './model/displaySizes';
import type { Stopwatch } from './model/stopwatch';
import { currentLapAt } from './model/stopwatchState';
import type { StopwatchSettings } from './model/stopwatchStorage';
import { useElapsed } from './useStopwatch';

interface Props {
  stopwatch: Stopwatch;
  settings: StopwatchSettings;
}

/** The running times, as large as there is room for. */
export function StopwatchDisplay({ stopwatch, settings }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { width, isLandscape } = useResponsive();
  const { size: room, onLayout } = useMeasuredSize();
  const elapsedMs = useElapsed(stopwatch);
  const state = stopwatch.getState();
  const total = settings.showTotalTime ? formatStopwatchTime(elapsedMs) : undefined;
  const lap = settings.showLapTime ? formatLapTime(currentLapAt(state, elapsedMs)) : undefined;
  if (!total && !lap) return isLandscape && <View style={styles.fill} />;
  const sizes =
    room &&
    displaySizes(
      // Upright, the laps below take what is left.
      { width: room.width, height: isLandscape ? room.height : Number.POSITIVE_INFINITY },
      width,
      settings.largeDisplay,
      { total, lap },
    );
  const lapName = `${t('stopwatch.lapNumber')} ${state.laps.length + 1}`;
  const textOf = (fontSize: number) => ({ fontSize, lineHeight: fontSize * LINE_HEIGHT });
  return (
    <View onLayout={onLayout} style={[styles.display, isLandscape && styles.fill]}>
      {sizes && total && (
        <Text
          role="timer"
          aria-label={t('common.labelled', { label: t('stopwatch.total'), value: total })}
          // They fill the room already.
          allowFontScaling={false}
          numberOfLines={1}
          style={[styles.total, textOf(sizes.total)]}
        >
          {total}
        </Text>
      )}
      {sizes && lap && (
        <View style={styles.lapLine}>
          <Text style={styles.label}>
            {t('common.labelled', { label: lapName, value: '' }).trim()}
          </Text>
          <Text allowFontScaling={false} numberOfLines={1} style={[styles.lap, textOf(sizes.lap)]}>
            {lap}
          </Text>
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) => {
  const figures = {
    fontVariant: ['tabular-nums'],
    fontWeight: typography.weights.semibold,
  } as const;
  return StyleSheet.create({
    display: { alignItems: 'center', justifyContent: 'center' },
    fill: { flex: 1 },
    total: { ...figures, letterSpacing: -2, color: colors.text },
    lapLine: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    label: { ...typography.body, color: colors.textSecondary },
    lap: { ...figures, letterSpacing: -1, color: colors.textAccent },
  });
});
