import IconPencil from '@tabler/icons-react-native/IconPencil';
import IconPlaylistAdd from '@tabler/icons-react-native/IconPlaylistAdd';
import { memo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatLapTime } from '@/shared/durations';
import { Pressable } from '@/ui/components/Pressable';
import { useResponsive } from '@/ui/responsive';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { lapDelta } from './model/lapDelta';
import type { StopwatchLap } from './model/stopwatchState';
import type { StopwatchSettings } from './model/stopwatchStorage';

interface Props {
  lap: StopwatchLap;
  mark?: 'best' | 'worst';
  settings: StopwatchSettings;
  firstLapTotalMs?: number;
  onEditNote: (lap: StopwatchLap) => void;
}

/** Its width and height. */
export const NOTE_BUTTON = 44;

export const LapRow = memo(function LapRow(props: Props) {
  const { lap, mark, settings, firstLapTotalMs, onEditNote } = props;
  const { t } = useTranslation();
  const cells = useLapCells();
  const styles = useStyles();
  const colors = useColors();
  const { isTablet, isLandscape } = useResponsive();
  // Beside the watch, a phone has little room for the times.
  const size = !isTablet && isLandscape && styles.small;
  const marked = mark && styles[mark];
  const hasNote = Boolean(lap.note);
  const NoteIcon = hasNote ? IconPencil : IconPlaylistAdd;
  return (
    <View
      style={[cells.row, mark === 'best' && styles.bestRow, mark === 'worst' && styles.worstRow]}
    >
      <Text style={[styles.strong, size, cells.number, marked]}>{lap.lap_number}</Text>
      {settings.showLapTime && (
        <Text testID="lap-time" style={[styles.strong, size, cells.time, marked]}>
          {formatLapTime(lap.lap_time_ms)}
        </Text>
      )}
      {settings.showTotalTime && (
        <Text style={[styles.quiet, size, cells.time]}>{formatLapTime(lap.total_time_ms)}</Text>
      )}
      {settings.showDeltaFirst && (
        <Text style={[styles.quiet, size, cells.delta]}>
          {lapDelta(lap.total_time_ms, firstLapTotalMs)}
        </Text>
      )}
      {isTablet && (
        <Text numberOfLines={1} style={[styles.note, cells.note]}>
          {lap.note}
        </Text>
      )}
      <Pressable
        role="button"
        aria-label={`${t(hasNote ? 'stopwatch.editNote' : 'stopwatch.addNote')}, ${t('stopwatch.lapNumber')} ${lap.lap_number}`}
        onPress={() => onEditNote(lap)}
        style={styles.noteButton}
      >
        <NoteIcon size={20} color={hasNote ? colors.textAccent : colors.textSecondary} />
      </Pressable>
    </View>
  );
});

/** The columns, for the heads as well. */
export const useLapCells = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.xs,
      minHeight: 48,
      paddingLeft: 12,
      borderBottomWidth: 1,
      borderBottomColor: colors.surfaceLight,
    },
    number: { width: 32 },
    time: { flex: 1 },
    delta: { flex: 1.2 },
    note: { flex: 1.5 },
  }),
);

const useStyles = makeStyles((colors) => {
  const figures = { ...typography.body, fontVariant: ['tabular-nums'] } as const;
  return StyleSheet.create({
    strong: { ...figures, fontWeight: typography.weights.semibold, color: colors.text },
    quiet: { ...figures, color: colors.textSecondary },
    small: { fontSize: typography.caption.fontSize },
    note: { ...typography.small, color: colors.textSecondary },
    best: { color: colors.textSuccess },
    worst: { color: colors.textError },
    bestRow: { backgroundColor: `${colors.success}1A` },
    worstRow: { backgroundColor: `${colors.error}1A` },
    noteButton: {
      alignItems: 'center',
      justifyContent: 'center',
      width: NOTE_BUTTON,
      height: NOTE_BUTTON,
    },
  });
});
