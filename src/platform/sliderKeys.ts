import type { UseSliderKeys } from './sliderKeys.types';

/** Screen readers have their own actions. */
export const useSliderKeys: UseSliderKeys = () => ({});
