import type { IsOtherButton } from './mouseButton.types';

export const isOtherButton: IsOtherButton = () =>
  window.event instanceof MouseEvent && window.event.button > 0;
