import { Circle, Path } from 'react-native-svg';
import { type IconProps, LineIcon } from './IconFrame';

export function WarningIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M10.25 4.5a2 2 0 0 1 3.5 0l7 12.5a2 2 0 0 1-1.75 3H5a2 2 0 0 1-1.75-3z" />
      <Path d="M12 9v4M12 16.5h.01" />
    </LineIcon>
  );
}

export function InfoIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={12} cy={12} r={10} />
      <Path d="M12 11.5v5M12 7.5h.01" />
    </LineIcon>
  );
}
