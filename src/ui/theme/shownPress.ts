import type { PressableProps, StyleProp, ViewStyle } from 'react-native';

/** The style of a `Pressable` that answers the finger. In browsers `browserLook.ts` does it for all. */
export function shownPress(style?: StyleProp<ViewStyle>): PressableProps['style'] {
  return ({ pressed }) => [style, pressed && { opacity: 0.7 }];
}
