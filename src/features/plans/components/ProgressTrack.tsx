import { StyleSheet, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius } from '@/ui/theme/tokens';

interface Props {
  /** 0..100. */
  percentage: number;
  /** The accent colour unless given. */
  color?: string;
}

export function ProgressTrack({ percentage, color }: Props) {
  const styles = useStyles();
  return (
    <View style={styles.track}>
      <View
        style={[
          styles.done,
          { width: `${percentage}%` },
          color ? { backgroundColor: color } : null,
        ]}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    track: {
      flexGrow: 1,
      overflow: 'hidden',
      height: 6,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    done: { height: '100%', borderRadius: borderRadius.full, backgroundColor: colors.primary },
  }),
);
