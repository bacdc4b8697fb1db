import NativeSlider from '@react-native-community/slider';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { SliderProps } from './Slider.types';

const style = { flex: 1, minHeight: 44 };

/** A value between two others, chosen roughly. */
export function Slider(props: SliderProps) {
  const { label, value, minimum, maximum, step, valueText, onChange, onRelease } = props;
  const colors = useColors();
  return (
    <NativeSlider
      accessibilityLabel={label}
      accessibilityValue={{ text: valueText }}
      value={value}
      minimumValue={minimum}
      maximumValue={maximum}
      step={step}
      onValueChange={onChange}
      onSlidingComplete={onRelease}
      minimumTrackTintColor={colors.textAccent}
      maximumTrackTintColor={colors.textSecondary}
      thumbTintColor={colors.textAccent}
      style={style}
    />
  );
}
