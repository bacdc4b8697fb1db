import type { UseSliderKeys } from './sliderKeys.types';

const steps: Record<string, number> = { ArrowRight: 1, ArrowUp: 1, ArrowLeft: -1, ArrowDown: -1 };

export const useSliderKeys: UseSliderKeys = (step) => {
  const onKeyDown = (event: { key: string; preventDefault: () => void }) => {
    const by = steps[event.key];
    if (!by) return;
    event.preventDefault();
    step(by);
  };
  // Both are the browser's, which React Native's types don't know.
  return { tabIndex: 0, onKeyDown } as object;
};
