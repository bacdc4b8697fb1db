import Svg, { Path } from 'react-native-svg';
import type { IconProps } from '@/ui/icons/IconFrame';
import type { Pattern } from './trackingPatterns';

const shapes: Record<Pattern, string> = {
  circle: 'M4 12a8 8 0 1 0 16 0a8 8 0 1 0-16 0',
  figure8: 'M12 12C8 4 2 5 2 12S8 20 12 12S22 5 22 12S16 20 12 12',
  figure8Vertical: 'M12 12C4 8 5 2 12 2S20 8 12 12S5 22 12 22S20 16 12 12',
  linear: 'M12 4V20',
  horizontalLinear: 'M4 12H20',
};

export function PatternIcon({ pattern, color, size = 24 }: IconProps & { pattern: Pattern }) {
  return (
    <Svg width={size} height={size} viewBox="0 0 24 24">
      <Path
        d={shapes[pattern]}
        fill="none"
        stroke={color}
        strokeWidth={2.5}
        strokeLinecap="round"
        strokeLinejoin="round"
      />
    </Svg>
  );
}
