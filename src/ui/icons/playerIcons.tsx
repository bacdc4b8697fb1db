import { FilledIcon, type IconProps } from './IconFrame';

export function PlayIcon(props: IconProps) {
  return (
    <FilledIcon
      {...props}
      viewBox="0 0 24 24"
      shape="M7 4.5v15a1 1 0 0 0 1.5.87l12-7.5a1 1 0 0 0 0-1.74l-12-7.5A1 1 0 0 0 7 4.5z"
    />
  );
}

export function PauseIcon(props: IconProps) {
  return <FilledIcon {...props} viewBox="0 0 24 24" shape="M6 4h3.5v16H6zM14.5 4H18v16h-3.5z" />;
}
