import IconEye from '@tabler/icons-react-native/IconEye';
import IconLock from '@tabler/icons-react-native/IconLock';
import IconUsers from '@tabler/icons-react-native/IconUsers';
import type { DiaryVisibility } from '../model/diaryEntry';

const icons: Record<DiaryVisibility, typeof IconEye> = {
  private: IconLock,
  coach: IconEye,
  team: IconUsers,
};

interface Props {
  visibility: DiaryVisibility;
  size?: number;
  color: string;
}

/** Who can read the entry; nothing for a circle that only a newer app knows. */
export function VisibilityIcon({ visibility, size = 12, color }: Props) {
  const Icon = icons[visibility];
  return Icon ? <Icon size={size} color={color} strokeWidth={2} /> : null;
}
