import { type ReactNode, useState } from 'react';
import { StyleSheet, View } from 'react-native';
import { spacing } from '@/ui/theme/tokens';
import { areLargerBeside, type Size } from './areLargerBeside';

interface Props {
  first: ReactNode;
  second: ReactNode;
  /** Of their pictures. */
  sizes: readonly [Size, Size];
}

/** Two frames side by side or one above the other, as their pictures are larger. */
export function FramePair({ first, second, sizes }: Props) {
  const [box, setBox] = useState<Size>({ width: 0, height: 0 });
  return (
    <View
      onLayout={({ nativeEvent: { layout } }) => setBox(layout)}
      style={[styles.pair, areLargerBeside(box, sizes) && styles.beside]}
    >
      {first}
      {second}
    </View>
  );
}

const styles = StyleSheet.create({
  pair: { flex: 1, gap: spacing.xs },
  beside: { flexDirection: 'row' },
});
