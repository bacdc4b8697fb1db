import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { NoticeBox } from '@/features/account/components/NoticeBox';
import { SettingsCard, SettingsGroup } from '@/features/account/components/SettingsCard';
import { ActionButton } from '@/ui/components/ActionButton';
import { HealthConnectionRow } from './HealthConnectionRow';

interface Props {
  isConnecting: boolean;
  onConnect: () => void;
  onConsentNeeded: () => void;
}

export function UnconnectedHealth({ isConnecting, onConnect, onConsentNeeded }: Props) {
  const { t } = useTranslation();
  const hasConsent = useStore((state) => state.hasHealthConsent());
  return (
    <View>
      <SettingsCard title={t('health.settings.connection')}>
        <HealthConnectionRow />
      </SettingsCard>
      <SettingsGroup>
        <ActionButton
          label={t('health.settings.connect')}
          isBusy={isConnecting}
          onPress={hasConsent ? onConnect : onConsentNeeded}
        />
      </SettingsGroup>
      <SettingsGroup title={t('health.settings.privacy')}>
        <NoticeBox tone="accent" text={t('health.settings.privacyInfo')} />
      </SettingsGroup>
    </View>
  );
}
