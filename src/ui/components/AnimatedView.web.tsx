import { StyleSheet, View, type ViewStyle } from 'react-native';
import type { CSSAnimationProperties } from 'react-native-reanimated';

export const AnimatedView = View;

/** Browsers animate by themselves: the library, a fifth of all that a start would load, can wait. */
export const animations = {
  create<Name extends string>(styles: Record<Name, CSSAnimationProperties>) {
    const named = Object.entries<CSSAnimationProperties>(styles).map(
      ([name, { animationName, ...timing }]) => [
        name,
        { ...timing, animationKeyframes: animationName },
      ],
    );
    return StyleSheet.create(Object.fromEntries(named)) as Record<Name, ViewStyle>;
  },
};
