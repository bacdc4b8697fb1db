import { StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, typography } from '@/ui/theme/tokens';

/** On a record with a change that the server has not taken yet. */
export function UnsavedMark({ size = 20 }: { size?: number }) {
  const styles = useStyles();
  return (
    <View aria-hidden style={[styles.mark, { width: size, height: size }]}>
      <Text allowFontScaling={false} style={styles.star}>
        *
      </Text>
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    mark: {
      alignItems: 'center',
      justifyContent: 'center',
      borderRadius: borderRadius.full,
      backgroundColor: colors.warning,
    },
    star: { fontSize: 14, fontWeight: typography.weights.bold, color: colors.textDark },
  }),
);
