import type { CoverLastPress, HoldsBackPress, IsHeldBack } from './coverLastPress.types';
import { BOUNCE, DOUBLE_TAP, type Press, repeats } from './pressRules';

let lastPress: Press = { x: 0, y: 0, time: Number.NEGATIVE_INFINITY };
let isCovered = false;
let isLatestHeldBack = false;

export const coverLastPress: CoverLastPress = () => {
  isCovered = true;
};

export const holdsBackPress: HoldsBackPress = ({ nativeEvent }) => {
  const press = { x: nativeEvent.pageX, y: nativeEvent.pageY, time: nativeEvent.timestamp };
  isLatestHeldBack =
    repeats(press, lastPress, BOUNCE) || (isCovered && repeats(press, lastPress, DOUBLE_TAP));
  if (!isLatestHeldBack) {
    lastPress = press;
    isCovered = false;
  }
  return isLatestHeldBack;
};

export const isHeldBack: IsHeldBack = () => isLatestHeldBack;
