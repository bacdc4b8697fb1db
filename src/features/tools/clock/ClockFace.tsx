import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useMeasuredSize } from '@/ui/hooks/useMeasuredSize';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { typography } from '@/ui/theme/tokens';
import { LINE_HEIGHT } from '../model/digits';
import { clockLines } from './model/clockDisplay';
import type { ClockSettings } from './model/clockSettings';
import { clockSizes } from './model/clockSizes';
import { useSecond } from './useSecond';

interface Props {
  startAt: number | null;
  settings: ClockSettings;
}

/** The times, as large as there is room for. */
export function ClockFace({ startAt, settings }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { width } = useResponsive();
  const { size: room, onLayout } = useMeasuredSize();
  const { selectedInterval, intervalRepeats } = settings;
  const lines = clockLines(
    useSecond(),
    startAt,
    selectedInterval,
    intervalRepeats,
    t('training.startIn'),
  );
  const sizes = room && clockSizes(lines, room, width);
  return (
    <View role="timer" onLayout={onLayout} style={styles.face}>
      {sizes &&
        lines.map(({ kind, text }, index) => {
          const fontSize = sizes[index]!;
          return (
            <Text
              key={kind}
              // They fill the room already.
              allowFontScaling={false}
              numberOfLines={1}
              style={[styles.line, styles[kind], { fontSize, lineHeight: fontSize * LINE_HEIGHT }]}
            >
              {text}
            </Text>
          );
        })}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    face: { flex: 1, alignItems: 'center', justifyContent: 'center', overflow: 'hidden' },
    line: {
      fontVariant: ['tabular-nums'],
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    time: {},
    countdown: { color: colors.textAccent },
    next: { color: colors.textAccent },
    repeats: {},
    timeOfDay: { fontWeight: typography.weights.medium, color: colors.textSecondary },
    label: { textTransform: 'uppercase', color: colors.textSecondary },
  }),
);
