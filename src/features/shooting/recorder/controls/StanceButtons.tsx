import { useTranslation } from 'react-i18next';
import { ProneIcon, StandingIcon } from '@/ui/icons/sportIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Stance } from '../../model/shot';
import { useCurrentTarget, useTargetBook } from '../useRecorder';
import { ChoiceButton } from './ChoiceButton';
import type { RecorderLayout } from './controlSizes';

const icons = { prone: ProneIcon, standing: StandingIcon };
const iconSizes = { phone: 18, phoneLandscape: 16, tablet: 14, tabletLandscape: 18 };

export function StanceButtons({
  layout,
  disabled,
}: {
  layout: RecorderLayout;
  disabled?: boolean;
}) {
  const { t } = useTranslation();
  const colors = useColors();
  const book = useTargetBook();
  const current = useCurrentTarget((target) => target.stance);
  return (['prone', 'standing'] satisfies Stance[]).map((stance) => {
    const Icon = icons[stance];
    const color =
      stance === current ? colors.textDark : disabled ? colors.textSecondary : colors.text;
    return (
      <ChoiceButton
        key={stance}
        layout={layout}
        label={t(`shooting.${stance}`)}
        icon={<Icon size={iconSizes[layout]} color={color} />}
        isActive={stance === current}
        disabled={disabled}
        onPress={() => book.setStance(stance)}
      />
    );
  });
}
