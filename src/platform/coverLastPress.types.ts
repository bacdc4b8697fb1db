import type { GestureResponderEvent } from 'react-native';

/**
 * Keeps the second half of a double tap away from what has just appeared, moved or changed its meaning
 * under the finger: saving a form in a hurry would press whatever lies below its button.
 */
export type CoverLastPress = () => void;

/**
 * For the root of the app: whether a press is held back, since the place is covered or a glove touched
 * twice. Undefined where the platform has its own way.
 */
export type HoldsBackPress = ((event: GestureResponderEvent) => boolean) | undefined;
