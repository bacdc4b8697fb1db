import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { formatLapText } from '@/shared/durations';
import { Pressable } from '@/ui/components/Pressable';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import type { TimerSplit } from '../../model/timerLaps';
import { askToRemoveLap } from '../commands';
import { useCurrentTarget, useTargetBook } from '../useRecorder';
import type { RecorderLayout } from './controlSizes';

interface Props {
  layout: RecorderLayout;
  showsSums: boolean;
}

const none: readonly TimerSplit[] = [];

/** The laps of the current target: a line of chips in portrait, a list in landscape. */
export function Laps({ layout, showsSums }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const laps = useCurrentTarget((target) => target.splits ?? none);
  const isLine = layout === 'phone' || layout === 'tablet';
  if (isLine && laps.length === 0) {
    return (
      <View style={[styles.line, lines[layout]]}>
        <Text style={[styles.placeholder, texts[layout]]}>{t('shooting.timer')}</Text>
      </View>
    );
  }
  return (
    <ScrollView
      horizontal={isLine}
      showsHorizontalScrollIndicator={false}
      style={isLine ? [styles.scrolling, lines[layout]] : styles.list}
      contentContainerStyle={isLine && styles.line}
    >
      {laps.map((lap, index) => (
        <Lap key={lap.total} lap={lap} index={index} layout={layout} showsSums={showsSums} />
      ))}
    </ScrollView>
  );
}

function Lap({ lap, index, layout, showsSums }: Props & { lap: TimerSplit; index: number }) {
  const styles = useStyles();
  const book = useTargetBook();
  return (
    <Pressable
      role="button"
      delayLongPress={500}
      onLongPress={() => void askToRemoveLap(book, index)}
      style={[styles.lap, layout === 'tablet' && styles.chip]}
    >
      <Text style={[styles.number, texts[layout]]}>{index + 1}</Text>
      <Text style={[styles.split, texts[layout]]}>{formatLapText(lap.split)}</Text>
      {showsSums && <Text style={styles.sum}>{`Σ${formatLapText(lap.total)}`}</Text>}
    </Pressable>
  );
}

// Always as high, so that the first lap doesn't move the target.
const lines = StyleSheet.create({
  phone: { height: 22 },
  phoneLandscape: {},
  tablet: { height: 36 },
  tabletLandscape: {},
});

const texts = StyleSheet.create({
  phone: { fontSize: 11 },
  phoneLandscape: { fontSize: 11 },
  tablet: { fontSize: 13 },
  tabletLandscape: { fontSize: 14 },
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    scrolling: { flexGrow: 0 },
    line: { flexDirection: 'row', alignItems: 'center', gap: 10 },
    list: { alignSelf: 'stretch', flex: 1 },
    placeholder: { flex: 1, textAlign: 'center', color: colors.textSecondary },
    lap: { flexDirection: 'row', alignItems: 'center', gap: 4, minHeight: 22 },
    chip: {
      minHeight: 32,
      paddingHorizontal: 10,
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    number: { minWidth: 14, color: colors.textSecondary },
    split: {
      fontVariant: ['tabular-nums'],
      fontWeight: typography.weights.semibold,
      color: colors.text,
    },
    sum: { fontSize: 10, fontVariant: ['tabular-nums'], color: colors.textSecondary },
  }),
);
