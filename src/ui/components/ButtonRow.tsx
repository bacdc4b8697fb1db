import { Children, type ReactNode } from 'react';
import { StyleSheet, View } from 'react-native';
import { useWordRoom } from '@/ui/hooks/useWordRoom';
import { spacing } from '@/ui/theme/tokens';

/** Buttons that share a line in equal parts, as long as large letters leave them room beside each other. */
export function ButtonRow({ children }: { children: ReactNode }) {
  const part = [styles.part, useWordRoom(120)];
  return (
    <View style={styles.row}>
      {Children.map(children, (button) => button && <View style={part}>{button}</View>)}
    </View>
  );
}

const styles = StyleSheet.create({
  row: { flexDirection: 'row', flexWrap: 'wrap', gap: spacing.sm },
  part: { flex: 1 },
});
