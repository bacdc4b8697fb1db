import type { UseScreenFocus } from './screenFocus.types';

/** Android's screen readers do it by themselves. */
export const useScreenFocus: UseScreenFocus = () => null;
