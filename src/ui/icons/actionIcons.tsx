import { Circle, Path } from 'react-native-svg';
import { FilledIcon, type IconProps, LineIcon } from './IconFrame';

export function SearchIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={10} cy={10} r={7} />
      <Path d="M15 15l6 6" />
    </LineIcon>
  );
}

export function ZoomInIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={10} cy={10} r={7} />
      <Path d="M15 15l6 6M10 7v6M7 10h6" />
    </LineIcon>
  );
}

export function ZoomOutIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={10} cy={10} r={7} />
      <Path d="M15 15l6 6M7 10h6" />
    </LineIcon>
  );
}

export function FilterIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={15} cy={5} r={2} />
      <Circle cx={8} cy={12} r={2} />
      <Circle cx={17} cy={19} r={2} />
      <Path d="M3 5h10M17 5h4" />
      <Path d="M3 12h3M10 12h11" />
      <Path d="M3 19h12M19 19h2" />
    </LineIcon>
  );
}

export function CheckIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M4 12.5l5 5 11-11" />
    </LineIcon>
  );
}

export function CloseIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M6 6l12 12M18 6L6 18" />
    </LineIcon>
  );
}

export function PlusIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M12 5v14M5 12h14" />
    </LineIcon>
  );
}

export function EditIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M4 20l1-5 9.5-9.5a2 2 0 0 1 3 0l1 1a2 2 0 0 1 0 3L9 19z" />
      <Path d="M12.5 7.5l4 4" />
    </LineIcon>
  );
}

export function TrashIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M4 6.5h16M9 6.5V5a2 2 0 0 1 2-2h2a2 2 0 0 1 2 2v1.5M6 6.5l1 12.6a2 2 0 0 0 2 1.9h6a2 2 0 0 0 2-1.9l1-12.6" />
    </LineIcon>
  );
}

export function ShareIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M9 12a3 3 0 1 1-6 0 3 3 0 0 1 6 0z" />
      <Path d="M21 6a3 3 0 1 1-6 0 3 3 0 0 1 6 0z" />
      <Path d="M21 18a3 3 0 1 1-6 0 3 3 0 0 1 6 0z" />
      <Path d="M8.7 10.65l6.6-3.3" />
      <Path d="M8.7 13.35l6.6 3.3" />
    </LineIcon>
  );
}

export function DownloadIcon(props: IconProps) {
  return (
    <FilledIcon
      {...props}
      viewBox="0 0 24 24"
      shape="M11 3h2a1 1 0 0 1 1 1v6h3.6a.8.8 0 0 1 .6 1.4l-5.5 5.3a1 1 0 0 1-1.4 0l-5.5-5.3a.8.8 0 0 1 .6-1.4H10V4a1 1 0 0 1 1-1zM5 19h14a1 1 0 0 1 0 2H5a1 1 0 0 1 0-2z"
    />
  );
}
