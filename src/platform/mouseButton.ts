import type { IsOtherButton } from './mouseButton.types';

export const isOtherButton: IsOtherButton = () => {
  'worklet';
  return false;
};
