import { Circle, Line, Path, Rect } from 'react-native-svg';
import { type IconProps, LineIcon } from './IconFrame';

export function CameraIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M8 7l1.4-2.1A2 2 0 0 1 11 4h2a2 2 0 0 1 1.6.9L16 7h4a2 2 0 0 1 2 2v9a2 2 0 0 1-2 2H4a2 2 0 0 1-2-2V9a2 2 0 0 1 2-2z" />
      <Circle cx={12} cy={13} r={4} />
    </LineIcon>
  );
}

export function QRCodeIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Rect x={3} y={3} width={7} height={7} rx={1} />
      <Rect x={14} y={3} width={7} height={7} rx={1} />
      <Rect x={3} y={14} width={7} height={7} rx={1} />
      <Path d="M14 17.5V14h3.5M21 14v3.5h-3.5V21M14 21h.01M21 21h.01" />
    </LineIcon>
  );
}

export function PanelIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Rect x={2} y={4} width={20} height={13} rx={2} />
      <Line x1={12} y1={17} x2={12} y2={21} />
      <Line x1={8} y1={21} x2={16} y2={21} />
    </LineIcon>
  );
}

export function LockIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Rect x={5} y={11} width={14} height={10} rx={2} />
      <Path d="M8 11V7a4 4 0 0 1 8 0v4" />
      <Circle cx={12} cy={16} r={1} fill={props.color} />
    </LineIcon>
  );
}
