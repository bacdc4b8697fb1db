import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconMoodSad from '@tabler/icons-react-native/IconMoodSad';
import IconMoodSmile from '@tabler/icons-react-native/IconMoodSmile';
import { useColors } from '@/ui/theme/ThemeProvider';
import { getRatingColor } from './typeColors';

interface Props {
  of: 'mood' | 'energy';
  /** 1..5. */
  rating: number;
  size: number;
}

/** A face or a bolt in the colour of how good it was. */
export function RatingIcon({ of, rating, size }: Props) {
  const colors = useColors();
  const Face = rating <= 2 ? IconMoodSad : IconMoodSmile;
  const Icon = of === 'mood' ? Face : IconBolt;
  return <Icon size={size} color={getRatingColor(rating, colors)} />;
}
