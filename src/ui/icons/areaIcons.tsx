import { Circle, Path, Rect } from 'react-native-svg';
import { type IconProps, LineIcon } from './IconFrame';

export function HomeIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M3 10.5L12 3l9 7.5V19a2 2 0 0 1-2 2H5a2 2 0 0 1-2-2z" />
      <Path d="M9 20v-4a3 3 0 0 1 6 0v4" />
    </LineIcon>
  );
}

export function AthletesIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={9} cy={7} r={4} />
      <Path d="M2 20.5c0-3.5 2.8-5.5 7-5.5s7 2 7 5.5" />
      <Path d="M15 3.2a4 4 0 0 1 0 7.6M18.5 15.5c2.2.8 3.5 2.5 3.5 5" />
    </LineIcon>
  );
}

export function TeamIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={8.5} cy={7} r={4} />
      <Path d="M2 20c0-3.2 2.5-5 6.5-5s6.5 1.8 6.5 5" />
      <Circle cx={18} cy={9.5} r={2.5} />
      <Path d="M18 16c2.5 0 4 1.3 4 4" />
    </LineIcon>
  );
}

export function CalendarIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Rect x={3} y={4} width={18} height={18} rx={2} />
      <Path d="M8 2v4M16 2v4M4 10h16" />
    </LineIcon>
  );
}

export function CalendarGridIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Rect x={3} y={4} width={18} height={18} rx={2} />
      <Path d="M8 2v4M16 2v4M4 10h16M8 14h.01M12 14h.01M16 14h.01M8 18h.01M12 18h.01M16 18h.01" />
    </LineIcon>
  );
}

export function ListIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M4 6h.01M9 6h11M4 12h.01M9 12h11M4 18h.01M9 18h11" />
    </LineIcon>
  );
}

export function DiaryIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M4 19V6a3 3 0 0 1 3-3h12a1 1 0 0 1 1 1v13" />
      <Path d="M19 17H6a2 2 0 0 0 0 4h13a1 1 0 0 0 1-1v-3" />
      <Path d="M9 8h6M9 12h4" />
    </LineIcon>
  );
}

export function ChartIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M3 3v16a2 2 0 0 0 2 2h16" />
      <Path d="M7 15l4-5 4 3 5-7" />
    </LineIcon>
  );
}

export function EquipmentIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Path d="M10 7h4a5 5 0 0 1 5 5v6a3 3 0 0 1-3 3H8a3 3 0 0 1-3-3v-6a5 5 0 0 1 5-5z" />
      <Path d="M9 7V6a3 3 0 0 1 6 0v1" />
      <Path d="M9 13h6M9 17h3" />
    </LineIcon>
  );
}

export function SettingsIcon(props: IconProps) {
  return (
    <LineIcon {...props}>
      <Circle cx={12} cy={12} r={3} />
      <Path d="M10.8 2.5L13.2 2.5C13.45 4.75 13.57 5.07 14.68 5.53C15.79 5.99 16.1 5.85 17.87 4.43L19.57 6.13C18.15 7.9 18.01 8.21 18.47 9.32C18.93 10.43 19.25 10.55 21.5 10.8L21.5 13.2C19.25 13.45 18.93 13.57 18.47 14.68C18.01 15.79 18.15 16.1 19.57 17.87L17.87 19.57C16.1 18.15 15.79 18.01 14.68 18.47C13.57 18.93 13.45 19.25 13.2 21.5L10.8 21.5C10.55 19.25 10.43 18.93 9.32 18.47C8.21 18.01 7.9 18.15 6.13 19.57L4.43 17.87C5.85 16.1 5.99 15.79 5.53 14.68C5.07 13.57 4.75 13.45 2.5 13.2L2.5 10.8C4.75 10.55 5.07 10.43 5.53 9.32C5.99 8.21 5.85 7.9 4.43 6.13L6.13 4.43C7.9 5.85 8.21 5.99 9.32 5.53C10.43 5.07 10.55 4.75 10.8 2.5z" />
    </LineIcon>
  );
}
