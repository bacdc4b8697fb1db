import { ScrollView, StyleSheet, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';
import { Corrections } from '../controls/Corrections';
import { Laps } from '../controls/Laps';
import { Score } from '../controls/Score';
import { AthleteSelector, EventSelector } from '../controls/Selectors';
import { StanceButtons } from '../controls/StanceButtons';
import { ShotButton, TimerControls, TimerSum, TimerText } from '../controls/TimerControls';
import { TypeButtons } from '../controls/TypeButtons';
import { UndoButton } from '../controls/UndoButton';
import { TargetArea } from '../TargetArea';
import { TargetStrip } from '../TargetStrip';
import { useDisplaySetting, useIsReadOnly } from '../useRecorder';
import type { LayoutProps } from './LayoutProps';

const layout = 'phoneLandscape';

/** Narrow columns beside the target, which has the height. */
export function PhoneLandscape({ onSelectAthlete, onSelectEvent }: LayoutProps) {
  const styles = useStyles();
  const isReadOnly = useIsReadOnly();
  return (
    <View style={styles.column}>
      <View style={styles.main}>
        <ScrollView style={styles.left} contentContainerStyle={styles.leftContent}>
          <AthleteSelector layout={layout} onPress={onSelectAthlete} />
          <EventSelector layout={layout} onPress={onSelectEvent} />
          {!isReadOnly && (
            <>
              <StanceButtons layout={layout} />
              <View style={styles.line} />
              <TypeButtons layout={layout} />
              <UndoButton layout={layout} />
            </>
          )}
        </ScrollView>
        <View style={styles.target}>
          <TargetArea />
        </View>
        {!isReadOnly && <TimerPanel />}
      </View>
      <View style={styles.bottom}>
        <TargetStrip layout={layout} onSelectAthlete={onSelectAthlete} />
        {!isReadOnly && (
          <>
            <View style={styles.divider} />
            <Corrections layout={layout} />
          </>
        )}
      </View>
    </View>
  );
}

function TimerPanel() {
  const styles = useStyles();
  const isTimerHidden = useDisplaySetting('hideTimer');
  const showsSums = useDisplaySetting('showSplitSum');
  const takesLapsWithShots = useDisplaySetting('timerAutoSplit');
  return (
    <View style={styles.timer}>
      {!isTimerHidden && (
        <>
          <TimerControls layout={layout} />
          <TimerText layout={layout} />
          {showsSums && <TimerSum layout={layout} />}
          <ShotButton layout={layout} takesLapsWithShots={takesLapsWithShots} />
        </>
      )}
      <Laps layout={layout} showsSums={showsSums} />
      <View style={styles.scoreBox}>
        <Score style={styles.score} />
      </View>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { flex: 1 },
    main: { flex: 1, flexDirection: 'row' },
    left: { flexGrow: 0, width: 92 },
    leftContent: { flexDirection: 'row', flexWrap: 'wrap' },
    line: { width: '100%', height: 1, backgroundColor: colors.surfaceLight },
    target: { flex: 1 },
    timer: { alignItems: 'center', gap: 2, width: 92 },
    scoreBox: {
      alignSelf: 'stretch',
      margin: 4,
      paddingVertical: 4,
      borderRadius: borderRadius.sm,
      backgroundColor: colors.surfaceLight,
    },
    score: {
      textAlign: 'center',
      fontSize: 14,
      fontWeight: typography.weights.bold,
      color: colors.textAccent,
    },
    bottom: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: 8,
      paddingHorizontal: 8,
      borderTopWidth: 1,
      borderTopColor: colors.surfaceLight,
    },
    divider: { width: 1, height: 32, backgroundColor: colors.surfaceLight },
  }),
);
