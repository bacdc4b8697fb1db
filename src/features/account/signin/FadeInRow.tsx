import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import Animated from 'react-native-reanimated';
import { spacing } from '@/ui/theme/tokens';

const DELAY_MS = 80;

/** The rows of a form come one after the other. */
export function FadeInRow({ place, children }: { place: number; children: ReactNode }) {
  return (
    <Animated.View style={[styles.row, { ...fadeIn, animationDelay: place * DELAY_MS }]}>
      {children}
    </Animated.View>
  );
}

const fadeIn = {
  animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
  animationDuration: 300,
  animationFillMode: 'backwards',
} as const;

const styles = StyleSheet.create({ row: { gap: spacing.xs } });
