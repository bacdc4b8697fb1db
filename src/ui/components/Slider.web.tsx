import { useColors } from '@/ui/theme/ThemeProvider';
import type { SliderProps } from './Slider.types';

/** The browser's own: unlike the package's it can be moved with keys. */
export function Slider(props: SliderProps) {
  const { label, value, minimum, maximum, step, valueText, onChange } = props;
  const colors = useColors();
  return (
    <input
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
