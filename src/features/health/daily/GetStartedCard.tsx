import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { RowButton } from '@/ui/components/RowButton';
import { useColors } from '@/ui/theme/ThemeProvider';
import { HealthSettingsModal } from '../settings/HealthSettingsModal';

/** For an athlete of whom nothing is known yet. */
export function GetStartedCard() {
  const { t } = useTranslation();
  const colors = useColors();
  const [isOpen, setIsOpen] = useState(false);
  return (
    <>
      <RowButton
        icon={<IconHeart size={28} color={colors.textAccent} />}
        text={t('health.daily.getStartedTitle')}
        detail={t('health.daily.getStartedBody')}
        onPress={() => setIsOpen(true)}
      />
      <HealthSettingsModal visible={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}
