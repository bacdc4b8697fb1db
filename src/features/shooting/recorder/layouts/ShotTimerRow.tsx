import { StyleSheet, View } from 'react-native';
import type { RecorderLayout } from '../controls/controlSizes';
import { ShotButton, TimerControls, TimerSum, TimerText } from '../controls/TimerControls';
import { useDisplaySetting } from '../useRecorder';

/** Controls and time, the round button at the end. On tablets, with less room, the sum is below. */
export function ShotTimerRow({ layout }: { layout: RecorderLayout }) {
  const showsSum = useDisplaySetting('showSplitSum');
  const takesLapsWithShots = useDisplaySetting('timerAutoSplit');
  return (
    <View style={styles.row}>
      <TimerControls layout={layout} />
      <View style={layout === 'phone' && styles.times}>
        <TimerText layout={layout} />
        {showsSum && <TimerSum layout={layout} />}
      </View>
      <View style={styles.gap} />
      <ShotButton layout={layout} takesLapsWithShots={takesLapsWithShots} />
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', alignItems: 'center', gap: 8, minHeight: 48 },
  times: { flexDirection: 'row', alignItems: 'center', gap: 8 },
  gap: { flex: 1 },
});
