import type { UseAimKeys } from './aimKeys.types';

const steps: Record<string, [x: number, y: number]> = {
  ArrowRight: [1, 0],
  ArrowLeft: [-1, 0],
  ArrowDown: [0, 1],
  ArrowUp: [0, -1],
};

interface KeyPress {
  key: string;
  repeat: boolean;
  target: unknown;
  currentTarget: unknown;
  preventDefault: () => void;
}

export const useAimKeys: UseAimKeys = (aim) => {
  if (!aim) return {};
  const onKeyDown = (event: KeyPress) => {
    const { key, target, currentTarget } = event;
    const step = steps[key];
    const isShot = key === 'Enter' || key === ' ';
    // A button on the target has keys of its own.
    if (target !== currentTarget || (!step && !isShot)) return;
    event.preventDefault();
    if (step) aim.move(...step);
    else if (!event.repeat) aim.shoot();
  };
  // All are the browser's, which React Native's types don't know.
  return { tabIndex: 0, onKeyDown, onBlur: aim.leave } as object;
};
