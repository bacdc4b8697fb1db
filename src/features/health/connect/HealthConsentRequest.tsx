import IconShieldCheck from '@tabler/icons-react-native/IconShieldCheck';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { giveConsents } from '@/features/account/consent/changeConsent';
import { PointsBox } from '@/features/account/consent/PointsBox';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import type { TextKey } from '@/i18n/textKey';
import { syncManager } from '@/server/syncManager';
import { APP_VERSION } from '@/shared/config';
import { ActionButton } from '@/ui/components/ActionButton';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { HealthStep } from './HealthStep';

const collected: TextKey[] = [
  'consent.healthData.sleepData',
  'consent.healthData.fitnessMetrics',
  'consent.healthData.workouts',
];
const rights: TextKey[] = ['consent.healthData.withdrawAnytime', 'consent.healthData.dataDeleted'];

interface Props {
  title?: string;
  description?: string;
  /** Whose data the user wanted to see; their own when it is missing. */
  athleteId?: string;
  /** The consent holds, here and on the server. */
  onGranted?: () => void;
  /** The way out. */
  children?: ReactNode;
}

/** Asks for the consent without which no health data may be read. */
export function HealthConsentRequest(props: Props) {
  const { title, description, athleteId, onGranted, children } = props;
  const { t } = useTranslation();
  const isOwn = useIsOwnProfile(athleteId ?? '');
  const purpose = t(
    athleteId && !isOwn ? 'settings.healthDataConsentToSee' : 'consent.healthData.description',
  );
  const { isBusy, run } = useOneAtATime();
  const grant = () =>
    run('[Health] Failed to grant GDPR consent:', 'health.settings.consentFailed', async () => {
      if (!(await giveConsents([{ type: 'health_data' }], APP_VERSION))) return;
      // Other devices' values may come now.
      void syncManager.forceSync();
      onGranted?.();
    });
  return (
    <HealthStep
      Icon={IconShieldCheck}
      title={title ?? t('consent.healthData.title')}
      description={description ?? purpose}
      buttons={
        <>
          <ActionButton label={t('consent.allowHealthData')} isBusy={isBusy} onPress={grant} />
          {children}
        </>
      }
    >
      <PointsBox
        title={t('consent.healthData.whatWeCollect')}
        points={collected.map((key) => t(key))}
      />
      <PointsBox title={t('consent.healthData.yourRights')} points={rights.map((key) => t(key))} />
    </HealthStep>
  );
}
