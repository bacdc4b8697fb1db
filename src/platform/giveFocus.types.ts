import type { ComponentRef } from 'react';
import type { View } from 'react-native';

/** Tells screen readers of something new on the screen, and lets keys go on from there. */
export type GiveFocus = (view: ComponentRef<typeof View>) => void;
