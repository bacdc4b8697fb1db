import type { ComponentProps } from 'react';
import type { View } from 'react-native';

/**
 * For the view that a screen lies in: gives the focus to one that comes to the front, and to each step of
 * one that has several.
 */
export type UseScreenFocus = (
  isInFront: boolean,
  step?: string,
) => ComponentProps<typeof View>['ref'];
