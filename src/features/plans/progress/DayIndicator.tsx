import IconBan from '@tabler/icons-react-native/IconBan';
import IconCircle from '@tabler/icons-react-native/IconCircle';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import IconCircleDashed from '@tabler/icons-react-native/IconCircleDashed';
import IconCircleFilled from '@tabler/icons-react-native/IconCircleFilled';
import IconCircleHalf2 from '@tabler/icons-react-native/IconCircleHalf2';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { DayStatus } from './dayStatus';

const looks = {
  completed: { Icon: IconCircleCheck, color: 'success' },
  skipped: { Icon: IconBan, color: 'textSecondary' },
  partial: { Icon: IconCircleHalf2, color: 'warning' },
  today: { Icon: IconCircleFilled, color: 'textAccent' },
  upcoming: { Icon: IconCircleDashed, color: 'textSecondary' },
  past: { Icon: IconCircle, color: 'textSecondary' },
  withheld: { Icon: IconCircle, color: 'textSecondary' },
} as const;

/** How a day of a plan went, or when it is. */
export function DayIndicator({ status, size = 20 }: { status: DayStatus; size?: number }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { Icon, color } = looks[status];
  return (
    <View role="img" aria-label={t(`trainingPlans.dayStatus.${status}`)}>
      <Icon size={size} color={colors[color]} />
    </View>
  );
}
