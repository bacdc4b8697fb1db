import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { useUser } from '@/data/store/selectors';
import { useStore } from '@/data/store/useStore';
import { NoticeBox } from '@/features/account/components/NoticeBox';
import { SettingsCard, SettingsGroup } from '@/features/account/components/SettingsCard';
import { SettingsRow } from '@/features/account/components/SettingsRow';
import { healthConnect } from '@/platform/healthConnect';
import { ActionButton } from '@/ui/components/ActionButton';
import { ownHealthAthleteId } from '../import/ownAthlete';
import { HealthSharingSettings } from '../sharing/HealthSharingSettings';
import { disconnectHealth, manageHealthStore, openOtherFile, resyncHealth } from './commands';
import { HealthConnectionRow } from './HealthConnectionRow';
import { HistoricalImportModal } from './HistoricalImportModal';
import { SyncSwitches } from './SyncSwitches';

export function ConnectedHealth() {
  const { t } = useTranslation();
  const user = useUser();
  const athleteId = useStore(ownHealthAthleteId);
  const isSyncing = useStore((state) => state.isHealthSyncing);
  const [isHistoryOpen, setIsHistoryOpen] = useState(false);
  return (
    <View>
      <SettingsCard title={t('health.settings.connection')}>
        <HealthConnectionRow />
        <SettingsRow
          hasChevron
          title={t('health.settings.manageInHealth')}
          onPress={() => void manageHealthStore()}
        />
        {healthConnect.openFile && (
          <SettingsRow
            hasChevron
            title={t('browser.openHealthFile')}
            onPress={() => void openOtherFile()}
          />
        )}
        <SettingsRow
          title={t(isSyncing ? 'health.settings.resyncing' : 'health.settings.resyncNow')}
          description={t('health.settings.resyncNowDesc')}
          disabled={isSyncing}
          onPress={() => void resyncHealth()}
        />
        <SettingsRow
          hasChevron
          title={t('health.settings.importHistorical')}
          description={t('health.settings.importHistoricalDesc')}
          onPress={() => setIsHistoryOpen(true)}
        />
      </SettingsCard>
      <SyncSwitches />
      <SettingsGroup title={t('health.sharing.title')}>
        {athleteId ? (
          <HealthSharingSettings athleteId={athleteId} />
        ) : (
          <NoticeBox tone="accent" text={t('health.sharing.noAthleteHint')} />
        )}
      </SettingsGroup>
      <ActionButton
        look="remove"
        label={t('health.settings.disconnect')}
        onPress={() => void disconnectHealth()}
      />
      <HistoricalImportModal
        visible={isHistoryOpen}
        onClose={() => setIsHistoryOpen(false)}
        athleteId={athleteId ?? ''}
        userId={user ? String(user.id) : ''}
      />
    </View>
  );
}
