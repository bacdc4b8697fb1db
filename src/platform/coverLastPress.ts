import type { CoverLastPress, HoldsBackPress } from './coverLastPress.types';
import { noteCover, notePress } from './heldBackPresses';

export const coverLastPress: CoverLastPress = noteCover;

export const holdsBackPress: HoldsBackPress = ({ nativeEvent: { pageX, pageY, timestamp } }) =>
  notePress({ x: pageX, y: pageY, time: timestamp });
