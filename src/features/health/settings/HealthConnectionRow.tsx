import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useTranslation } from 'react-i18next';
import { SettingsRow } from '@/features/account/components/SettingsRow';
import { useColors } from '@/ui/theme/ThemeProvider';
import { useHealthConsentNeeded } from '../connect/healthAccess';

/** Says whether the health store is connected. */
export function HealthConnectionRow({ onPress }: { onPress?: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const isConnected = !useHealthConsentNeeded();
  return (
    <SettingsRow
      Icon={IconHeart}
      title={t('health.settings.healthConnect')}
      hasChevron={onPress !== undefined}
      description={t(isConnected ? 'health.settings.connected' : 'health.settings.notConnected')}
      end={isConnected && <IconCircleCheck size={22} color={colors.success} />}
      onPress={onPress}
    />
  );
}
