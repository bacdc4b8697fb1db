import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import IconFileText from '@tabler/icons-react-native/IconFileText';
import IconPlayerPause from '@tabler/icons-react-native/IconPlayerPause';
import IconPlayerPlay from '@tabler/icons-react-native/IconPlayerPlay';
import { useTranslation } from 'react-i18next';
import { TintedBadge } from '@/ui/components/TintedBadge';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { PlanStatus } from '../model/trainingPlan';

const looks = {
  active: { Icon: IconPlayerPlay, color: 'success' },
  paused: { Icon: IconPlayerPause, color: 'warning' },
  completed: { Icon: IconCircleCheck, color: 'textAccent' },
  draft: { Icon: IconFileText, color: 'textSecondary' },
  archived: { Icon: IconFileText, color: 'textSecondary' },
} as const;

export function PlanStatusBadge({ status }: { status: PlanStatus }) {
  const { t } = useTranslation();
  const colors = useColors();
  // A newer version may have written a status that is unknown here.
  const { Icon, color } = looks[status] ?? looks.draft;
  return (
    <TintedBadge
      text={t(`trainingPlans.status.${status}`, { defaultValue: status })}
      Icon={Icon}
      color={colors[color]}
    />
  );
}
