import IconShieldCheck from '@tabler/icons-react-native/IconShieldCheck';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { SettingsIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { connectHealth } from '../connect/connectHealth';
import { HealthConsentRequest } from '../connect/HealthConsentRequest';
import { useHealthConsentNeeded } from '../connect/healthAccess';
import { startOwnHealthImport } from '../import/syncOwnHealthData';
import { ConnectedHealth } from './ConnectedHealth';
import { UnconnectedHealth } from './UnconnectedHealth';

interface Props {
  visible: boolean;
  onClose: () => void;
}

/** Where the phone's health store is connected, and what is imported from it. */
export function HealthSettingsModal({ visible, onClose }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const isConsentNeeded = useHealthConsentNeeded();
  const [isAsking, setIsAsking] = useState(false);
  const [isConnecting, setIsConnecting] = useState(false);
  const stopAsking = () => setIsAsking(false);

  const connect = async () => {
    setIsConnecting(true);
    if (await connectHealth()) startOwnHealthImport();
    setIsConnecting(false);
  };

  const page = isAsking
    ? {
        title: t('consent.healthData.title'),
        icon: <IconShieldCheck color={colors.textAccent} />,
        hideSave: true,
        onClose: stopAsking,
      }
    : {
        title: t('health.settings.title'),
        icon: <SettingsIcon color={colors.textAccent} />,
        saveLabel: t('common.done'),
        onSave: onClose,
        onClose,
      };
  const body = () => {
    if (isAsking) {
      const goOn = () => {
        stopAsking();
        void connect();
      };
      return (
        <HealthConsentRequest onGranted={goOn}>
          <ActionButton look="quiet" label={t('common.cancel')} onPress={stopAsking} />
        </HealthConsentRequest>
      );
    }
    if (!isConsentNeeded) return <ConnectedHealth />;
    return (
      <UnconnectedHealth
        isConnecting={isConnecting}
        onConnect={() => void connect()}
        onConsentNeeded={() => setIsAsking(true)}
      />
    );
  };
  return (
    <FormModal visible={visible} narrow step={isAsking ? 'consent' : 'settings'} {...page}>
      {body()}
    </FormModal>
  );
}
