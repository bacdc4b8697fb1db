import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { SettingsIcon } from '@/ui/icons/areaIcons';
import { ownHealthAthleteId } from '../import/ownAthlete';
import { HealthSettingsModal } from '../settings/HealthSettingsModal';

/** Only for whom this phone has data about: its settings say nothing of anybody else. */
export function HealthSettingsButton({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const isOwn = useStore(ownHealthAthleteId) === athleteId;
  const [isOpen, setIsOpen] = useState(false);
  if (!isOwn) return null;
  return (
    <>
      <HeaderButton
        Icon={SettingsIcon}
        label={t('common.settings')}
        onPress={() => setIsOpen(true)}
      />
      <HealthSettingsModal visible={isOpen} onClose={() => setIsOpen(false)} />
    </>
  );
}
