import { useCallback } from 'react';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { SliderProps } from './Slider.types';

/** The browser's own: unlike the package's it can be moved with keys. */
export function Slider(props: SliderProps) {
  const { label, value, minimum, maximum, step, valueText, onChange, onRelease } = props;
  const colors = useColors();
  // React's own event of this name comes with each step.
  const listen = useCallback(
    (input: HTMLInputElement) => {
      const release = () => onRelease?.(input.valueAsNumber);
      input.addEventListener('change', release);
      return () => input.removeEventListener('change', release);
    },
    [onRelease],
  );
  return (
    <input
      ref={listen}
      type="range"
      aria-label={label}
      aria-valuetext={valueText}
      value={value}
      min={minimum}
      max={maximum}
      step={step}
      onChange={(event) => onChange(event.target.valueAsNumber)}
      style={{ flex: 1, minWidth: 0, height: 44, margin: 0, accentColor: colors.textAccent }}
    />
  );
}
