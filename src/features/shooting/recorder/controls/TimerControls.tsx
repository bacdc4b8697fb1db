import { useEffect, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimerText } from '@/shared/durations';
import { useCoverLastPress } from '@/ui/hooks/useCoverLastPress';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { isRunning, lapUpTo } from '../engine/shotTimer';
import { useBookState, useCurrentTarget, useTargetBook } from '../useRecorder';
import { controlSizes, type RecorderLayout } from './controlSizes';
import { IconPress } from './IconPress';

interface Props {
  layout: RecorderLayout;
}

const useIsRunning = () => useBookState(({ timer }) => isRunning(timer));

/** Start or pause, stop, and when there is something to forget, reset. */
export function TimerControls({ layout }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const book = useTargetBook();
  const isTimerRunning = useIsRunning();
  useCoverLastPress(isTimerRunning);
  const hasLaps = useCurrentTarget(({ splits, elapsedMs }) => Boolean(splits?.length || elapsedMs));
  const { button } = controlSizes[layout].timer;
  const face = [styles.face, { width: button, height: button }];
  const isStrong = layout === 'tabletLandscape';
  return (
    <View style={styles.controls}>
      {isTimerRunning ? (
        <IconPress
          label={t('spoken.pauseTimer')}
          onPress={() => book.pauseTimer()}
          style={styles.touch}
        >
          <View style={[...face, styles.pause]}>
            <View style={styles.bar} />
            <View style={styles.bar} />
          </View>
        </IconPress>
      ) : (
        <IconPress
          label={t('spoken.startTimer')}
          onPress={() => book.startTimer()}
          style={styles.touch}
        >
          <View style={[...face, isStrong ? styles.strongStart : styles.start]}>
            <View
              style={[styles.triangle, { borderLeftColor: isStrong ? colors.textDark : '#FFFFFF' }]}
            />
          </View>
        </IconPress>
      )}
      <IconPress
        label={t('spoken.stopTimer')}
        onPress={() => book.stopTimer()}
        style={styles.touch}
      >
        <View style={[...face, isStrong ? styles.strongStop : styles.stop]}>
          <View style={[styles.square, isStrong && styles.whiteSquare]} />
        </View>
      </IconPress>
      {!isTimerRunning && hasLaps && (
        <IconPress
          label={t('spoken.resetTimer')}
          onPress={() => book.resetTimer()}
          style={styles.touch}
        >
          <View style={[...face, styles.stop]}>
            <Text style={styles.reset}>↺</Text>
          </View>
        </IconPress>
      )}
    </View>
  );
}

/** Only this text is drawn anew while the timer runs. */
export function TimerText({ layout }: Props) {
  const styles = useStyles();
  const timer = useBookState((state) => state.timer);
  const elapsedMs = useCurrentTarget((target) => target.elapsedMs ?? 0);
  const isTimerRunning = isRunning(timer);
  const [now, setNow] = useState(0);
  useEffect(() => {
    if (!isTimerRunning) return;
    const ticks = setInterval(() => setNow(Date.now()), 100);
    return () => clearInterval(ticks);
  }, [isTimerRunning]);
  const lap = lapUpTo(timer, Math.max(now, timer.startedAt ?? 0));
  return (
    <Text
      role="timer"
      style={[
        styles.time,
        { fontSize: controlSizes[layout].timer.text },
        isTimerRunning && styles.runningTime,
      ]}
    >
      {formatTimerText(lap ?? elapsedMs)}
    </Text>
  );
}

/** Of all laps together. */
export function TimerSum({ layout }: Props) {
  const styles = useStyles();
  const total = useCurrentTarget(({ splits, elapsedMs }) => (splits?.length ? elapsedMs : null));
  if (total == null) return null;
  return (
    <Text style={[styles.sum, { fontSize: controlSizes[layout].timer.sum }]}>
      {`Σ ${formatTimerText(total)}`}
    </Text>
  );
}

interface ShotButtonProps extends Props {
  /** Shots take their laps by themselves: while the timer runs it only needs to be stopped. */
  takesLapsWithShots: boolean;
  label?: string;
}

export function ShotButton({ layout, takesLapsWithShots, label }: ShotButtonProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const book = useTargetBook();
  const isStop = useIsRunning() && takesLapsWithShots;
  const { size, ring, dot, square } = controlSizes[layout].shotButton;
  const circle = (diameter: number) => ({ width: diameter, height: diameter });
  return (
    <IconPress
      label={isStop ? t('spoken.stopTimer') : (label ?? t('spoken.recordShot'))}
      accessibilityHint={isStop ? undefined : t('spoken.recordsSplit')}
      onPress={() => (isStop ? book.stopTimer() : book.handleTimerShot())}
      style={[styles.shotButton, circle(size), isStop && styles.strongStop]}
    >
      {isStop ? (
        <View style={[styles.whiteSquare, circle(square)]} />
      ) : (
        <View style={[styles.ring, circle(ring)]}>
          <View style={[styles.dot, circle(dot)]} />
        </View>
      )}
    </IconPress>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // A narrow column has room for two of them.
    controls: { flexDirection: 'row', flexWrap: 'wrap', justifyContent: 'center' },
    touch: { minWidth: 44, minHeight: 44 },
    face: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: 3,
      borderRadius: borderRadius.full,
    },
    start: { backgroundColor: colors.success },
    strongStart: { backgroundColor: colors.primary },
    pause: { backgroundColor: colors.warning },
    stop: { backgroundColor: colors.surfaceLight },
    strongStop: { backgroundColor: colors.error },
    triangle: {
      marginLeft: 3,
      borderTopWidth: 6,
      borderBottomWidth: 6,
      borderLeftWidth: 10,
      borderTopColor: 'transparent',
      borderBottomColor: 'transparent',
    },
    bar: { width: 3, height: 11, backgroundColor: colors.textDark },
    square: { width: 10, height: 10, backgroundColor: colors.text },
    whiteSquare: { width: 10, height: 10, backgroundColor: '#FFFFFF' },
    reset: { fontSize: 16, color: colors.text },
    time: {
      textAlign: 'center',
      fontVariant: ['tabular-nums'],
      fontWeight: typography.weights.bold,
      color: colors.text,
    },
    runningTime: { color: colors.textAccent },
    sum: { fontVariant: ['tabular-nums'], color: colors.textSecondary },
    shotButton: { borderRadius: borderRadius.full, backgroundColor: colors.primary },
    ring: {
      alignItems: 'center',
      justifyContent: 'center',
      borderWidth: 2,
      borderRadius: borderRadius.full,
      borderColor: colors.textDark,
    },
    dot: { borderRadius: borderRadius.full, backgroundColor: colors.textDark },
  }),
);
