import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { SettingsIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius } from '@/ui/theme/tokens';

/** With the number of changes that the server has not got yet. */
export function SettingsIconWithBadge({ color, size }: { color: string; size: number }) {
  const styles = useStyles();
  const count = useStore((state) => state.pendingChangesCount);
  return (
    <View>
      <SettingsIcon size={size} color={color} />
      {count > 0 && (
        <View testID="unsent-changes" style={styles.badge}>
          <Text style={styles.count}>{count > 9 ? '9+' : count}</Text>
        </View>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    badge: {
      position: 'absolute',
      top: -4,
      right: -8,
      alignItems: 'center',
      justifyContent: 'center',
      minWidth: 16,
      height: 16,
      paddingHorizontal: 4,
      borderRadius: borderRadius.full,
      backgroundColor: colors.error,
    },
    // Dark on the dark palette's lighter red, white on the other.
    count: { fontSize: 10, fontWeight: 'bold', color: colors.background },
  }),
);
