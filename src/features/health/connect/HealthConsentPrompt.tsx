import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { ActionButton } from '@/ui/components/ActionButton';
import { AppModal } from '@/ui/components/AppModal';
import { haptics } from '@/ui/haptics';
import { connectHealth } from './connectHealth';
import { HealthConsentRequest } from './HealthConsentRequest';
import { HealthStep } from './HealthStep';

/** So long the user reads that it worked. */
const SUCCESS_MS = 1000;

interface Props {
  visible: boolean;
  onClose: () => void;
  /** What the health store knows can be read now; the sheet closes then. */
  onHealthEnabled?: () => void;
}

/** Leads to a connected health store where somebody wants what it knows. */
export function HealthConsentPrompt({ visible, ...props }: Props) {
  const { t } = useTranslation();
  return (
    <AppModal
      visible={visible}
      placement="bottom"
      label={t('health.settings.connectTitle')}
      onClose={props.onClose}
    >
      <Steps {...props} />
    </AppModal>
  );
}

function Steps({ onClose, onHealthEnabled }: Omit<Props, 'visible'>) {
  const { t } = useTranslation();
  const hasConsent = useStore((state) => state.hasHealthConsent());
  const [isConnecting, setIsConnecting] = useState(false);
  const [isConnected, setIsConnected] = useState(false);

  const connect = async () => {
    setIsConnecting(true);
    if (await connectHealth()) {
      haptics.success();
      setIsConnected(true);
      setTimeout(() => {
        onHealthEnabled?.();
        onClose();
      }, SUCCESS_MS);
    }
    setIsConnecting(false);
  };

  if (isConnected) {
    return (
      <HealthStep
        Icon={IconCircleCheck}
        title={t('health.settings.connected')}
        description={t('health.settings.connectedMessage')}
      />
    );
  }
  if (!hasConsent) {
    return (
      <HealthConsentRequest>
        <ActionButton look="quiet" label={t('common.notNow')} onPress={onClose} />
      </HealthConsentRequest>
    );
  }
  return (
    <HealthStep
      Icon={IconHeart}
      title={t('health.settings.connectTitle')}
      description={t('health.settings.healthConnectDescription')}
      buttons={
        <>
          <ActionButton
            label={t('health.settings.connect')}
            isBusy={isConnecting}
            onPress={() => void connect()}
          />
          <ActionButton look="quiet" label={t('common.skip')} onPress={onClose} />
        </>
      }
    />
  );
}
