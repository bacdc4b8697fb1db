import type { ComponentProps } from 'react';
import type { View } from 'react-native';

/** For the view that a screen lies in: gives the focus to a screen that comes to the front. */
export type UseScreenFocus = (isInFront: boolean) => ComponentProps<typeof View>['ref'];
