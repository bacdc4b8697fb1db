import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconClipboardCheck from '@tabler/icons-react-native/IconClipboardCheck';
import IconFileText from '@tabler/icons-react-native/IconFileText';
import IconFlag from '@tabler/icons-react-native/IconFlag';
import IconMoodSmile from '@tabler/icons-react-native/IconMoodSmile';
import IconMoon from '@tabler/icons-react-native/IconMoon';
import IconTrophy from '@tabler/icons-react-native/IconTrophy';
import type { EntryType } from '../model/diaryEntry';

const icons: Record<EntryType, typeof IconBolt> = {
  training: IconBolt,
  race: IconFlag,
  rest_day: IconMoon,
  pre_competition: IconClipboardCheck,
  post_competition: IconTrophy,
  note: IconFileText,
  daily_check_in: IconMoodSmile,
};

/** Nothing for a type that only a newer app knows. */
export function getEntryTypeIcon(type: EntryType, color: string, size = 14) {
  const Icon = icons[type];
  return Icon ? <Icon color={color} size={size} strokeWidth={2} /> : null;
}
