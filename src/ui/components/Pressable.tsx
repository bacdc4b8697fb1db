import type { ComponentProps } from 'react';
import { Pressable as PlainPressable } from 'react-native';

/** Answers the finger, unless its style does that itself. In browsers `browserLook.ts` sees to it. */
export function Pressable({ style, ...props }: ComponentProps<typeof PlainPressable>) {
  return (
    <PlainPressable
      {...props}
      style={
        typeof style === 'function' ? style : ({ pressed }) => [style, pressed && { opacity: 0.7 }]
      }
    />
  );
}
