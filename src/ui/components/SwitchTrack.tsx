import { StyleSheet, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius } from '@/ui/theme/tokens';

/** What a switch looks like; the row around it is the one to press. */
export function SwitchTrack({ isOn }: { isOn: boolean }) {
  const styles = useStyles();
  return (
    <View style={[styles.track, isOn && styles.on]}>
      <View style={[styles.knob, isOn && styles.knobOn]} />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    track: {
      flexShrink: 0,
      width: 50,
      height: 28,
      padding: 2,
      borderRadius: 14,
      backgroundColor: colors.surfaceLight,
    },
    on: { alignItems: 'flex-end', backgroundColor: colors.primary },
    knob: {
      width: 24,
      height: 24,
      borderRadius: borderRadius.full,
      backgroundColor: colors.textSecondary,
    },
    // Dark on the accent colour in both palettes, as on buttons.
    knobOn: { backgroundColor: colors.textDark },
  }),
);
