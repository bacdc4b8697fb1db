import { StyleSheet, View } from 'react-native';
import type { RecorderLayout } from '../controls/controlSizes';
import { ShotButton, TimerControls, TimerSum, TimerText } from '../controls/TimerControls';
import { useDisplaySetting } from '../useRecorder';

/** Controls, time and sum in one line, the round button at its end. */
export function ShotTimerRow({ layout }: { layout: RecorderLayout }) {
  const showsSum = useDisplaySetting('showSplitSum');
  const takesLapsWithShots = useDisplaySetting('timerAutoSplit');
  return (
    <View style={styles.row}>
      <TimerControls layout={layout} />
      <TimerText layout={layout} />
      {showsSum && <TimerSum layout={layout} />}
      <View style={styles.gap} />
      <ShotButton layout={layout} takesLapsWithShots={takesLapsWithShots} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 48 },
  gap: { flex: 1 },
});
