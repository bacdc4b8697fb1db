import { useTranslation } from 'react-i18next';
import { ScreenFrame } from '@/ui/components/ScreenFrame';

export function SettingsScreen() {
  const { t } = useTranslation();
  return (
    <ScreenFrame title={t('navigation.settings')} scrolls>
      {null}
    </ScreenFrame>
  );
}
