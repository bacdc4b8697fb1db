import type { ReactNode } from 'react';
import { StyleSheet } from 'react-native';
import { AnimatedView, animations } from '@/ui/components/AnimatedView';
import { spacing } from '@/ui/theme/tokens';

const DELAY_MS = 80;

/** The rows of a form come one after the other. */
export function FadeInRow({ place, children }: { place: number; children: ReactNode }) {
  return (
    <AnimatedView
      style={[styles.row, appearing.fadeIn, { animationDelay: `${place * DELAY_MS}ms` } as object]}
    >
      {children}
    </AnimatedView>
  );
}

const appearing = animations.create({
  fadeIn: {
    animationName: { from: { opacity: 0 }, to: { opacity: 1 } },
    animationDuration: '300ms',
    animationFillMode: 'backwards',
  },
});

const styles = StyleSheet.create({ row: { gap: spacing.xs } });
