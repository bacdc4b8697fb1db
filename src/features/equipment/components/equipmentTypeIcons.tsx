import { FilledIcon, type IconProps } from '@/ui/icons/IconFrame';
import { EQUIPMENT_TYPES, type EquipmentType } from '../model/equipment';

type Props = Partial<IconProps>;

/** Silhouettes with few edges: they have to be told apart at 16 points. */
function silhouette(shape: string) {
  return ({ color = '#333', size }: Props) => (
    <FilledIcon color={color} size={size} viewBox="0 0 16.933 16.933" shape={shape} />
  );
}

export const RifleIcon = silhouette(
  'M4 16.3L1 12.9L4.1 10.1L5.3 9.5L6 8.9L5 7.7L6.3 6.5L7.1 7.4L13 2.1L12 1L13.1 0L15 2.1L10.7 5.9L11.1 6.9L8.7 9.1L9.7 11.6L8.3 12.9L6.8 10.7L5.9 11.5L5.8 14.7z',
);
export const SuitIcon = silhouette(
  'M5.4 1.2C6.4 3.2 10.5 3.2 11.5 1.2L16.2 4.3L14.3 8.4L12.3 7.4V15.9H4.6V7.4L2.6 8.4L0.7 4.3z',
);
export const SkisIcon = silhouette(
  'M2.1 13.9L1 12.8L5.2 8.6L4.5 7.9L7 5.3L7.8 6.1L10.6 3.3L11.9 0L12.9 0.7L11.9 4.1zM5 16.8L3.9 15.7L8.1 11.5L7.3 10.7L9.9 8.2L10.6 8.9L13.4 6.1L14.8 2.9L15.8 3.5L14.8 7z',
);
export const PolesIcon = silhouette(
  'M3.2 0.8h2.4v4.4h-0.5v7.3h1.9v1.5h-1.9v2.2h-1.4v-2.2h-1.9v-1.5h1.9v-7.3h-0.5zM11.3 0.8h2.4v4.4h-0.5v7.3h1.9v1.5h-1.9v2.2h-1.4v-2.2h-1.9v-1.5h1.9v-7.3h-0.5z',
);
export const BootsIcon = silhouette(
  'M3 1H9.4V7.2L14 9.1C15.5 9.8 16 10.8 16 12.4H3zM2.6 13.7H16.4V15.9H2.6z',
);
export const OtherEquipmentIcon = silhouette(
  'M1 3H15.9V7H9.7V9.6H7.2V7H1zM2 8.3H5.9V10.9H11V8.3H14.9V15H2z',
);

export const equipmentTypeIcons = {
  RifleIcon,
  SuitIcon,
  SkisIcon,
  PolesIcon,
  BootsIcon,
  OtherEquipmentIcon,
};

const icons: Record<EquipmentType, typeof RifleIcon> = {
  rifle: RifleIcon,
  suit: SuitIcon,
  skis: SkisIcon,
  poles: PolesIcon,
  boots: BootsIcon,
  other: OtherEquipmentIcon,
};

/** A newer version's type looks like "other". */
export function EquipmentTypeIcon({ type, ...icon }: Props & { type: EquipmentType }) {
  const Icon = icons[EQUIPMENT_TYPES.includes(type) ? type : 'other'];
  return <Icon {...icon} />;
}
