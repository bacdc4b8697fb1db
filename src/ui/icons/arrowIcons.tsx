import { Path } from 'react-native-svg';
import { type IconProps, LineIcon } from './IconFrame';

export function ChevronLeftIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M15 6l-6 6 6 6" />
    </LineIcon>
  );
}

export function ChevronRightIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M9 6l6 6-6 6" />
    </LineIcon>
  );
}

export function ChevronUpIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M6 15l6-6 6 6" />
    </LineIcon>
  );
}

export function ChevronDownIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M6 9l6 6 6-6" />
    </LineIcon>
  );
}

export function ArrowRightIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M4 12h16M14 6l6 6-6 6" />
    </LineIcon>
  );
}

export function UndoIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M8 4L3 9l5 5" />
      <Path d="M3 9h12.5a5.5 5.5 0 0 1 0 11H10" />
    </LineIcon>
  );
}

export function RefreshIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M20.5 11A8.5 8.5 0 0 0 4 9M4 4v5h5" />
      <Path d="M3.5 13A8.5 8.5 0 0 0 20 15M20 20v-5h-5" />
    </LineIcon>
  );
}
