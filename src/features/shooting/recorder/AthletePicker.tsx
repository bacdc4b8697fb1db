import { useDeferredValue } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { AthleteIcon } from '@/features/athletes/components/AthleteIcon';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { FormModal } from '@/ui/components/FormModal';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { requestAthlete } from './commands';
import { AthleteBadge } from './controls/AthleteBadge';
import { PickerList, PickerRow } from './PickerList';
import { entryOf } from './recordingRights';
import { useOfferedAthletes } from './useOfferedAthletes';
import { useBookState, useDisplaySetting, useRecorder } from './useRecorder';

export function AthletePicker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('shooting.selectAthlete')}
      icon={<AthletesIcon color={colors.textAccent} />}
    >
      <AthleteList onClose={onClose} />
    </FormModal>
  );
}

function AthleteList({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  const recorder = useRecorder();
  const behavior = useDisplaySetting('athleteSwitchBehavior');
  const eventId = useBookState((state) => state.eventId);
  const offered = useOfferedAthletes();
  // Of hundreds, those in sight are there first.
  const athletes = useDeferredValue(offered, offered.slice(0, 20));
  const choose = (athlete: Athlete) => {
    onClose();
    requestAthlete(recorder, athlete.id);
  };
  return (
    <PickerList
      hints={[
        t(
          behavior === 'reassign'
            ? 'shooting.athleteSwitchReassignDesc'
            : 'shooting.athleteSwitchViewDesc',
        ),
      ]}
      emptyText={t(eventId ? 'events.noAthletesAssigned' : 'events.noAthletesAvailable')}
    >
      {athletes.map((athlete) => (
        <AthleteRow key={athlete.id} athlete={athlete} onPress={() => choose(athlete)} />
      ))}
    </PickerList>
  );
}

function AthleteRow({ athlete, onPress }: { athlete: Athlete; onPress: () => void }) {
  const eventId = useBookState((state) => state.eventId);
  const isSelected = useBookState((state) => state.athleteId === athlete.id);
  const bib = useStore((records) => entryOf(records, athlete.id, eventId)?.bib_number);
  return (
    <PickerRow
      badge={
        <>
          <AthleteBadge athlete={athlete} bib={bib} size={44} textSize={bib ? 16 : 15} />
          {!bib && athlete.icon_id && <AthleteIcon showBadge iconId={athlete.icon_id} size="sm" />}
        </>
      }
      name={athleteName(athlete)}
      isSelected={isSelected}
      onPress={onPress}
    />
  );
}
