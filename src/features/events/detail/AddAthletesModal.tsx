import IconUserPlus from '@tabler/icons-react-native/IconUserPlus';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { compareByName } from '@/features/athletes/model/rosterOrder';
import { ActionButton } from '@/ui/components/ActionButton';
import { FormModal } from '@/ui/components/FormModal';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { AthletesToAdd } from '../AthletesToAdd';
import { addToEvent } from './rosterCommands';

interface Props {
  eventId: string;
  onClose: () => void;
  onAddGuest: () => void;
}

/** Stays open, so that a whole squad is entered with a tap each. */
export function AddAthletesModal({ eventId, onClose, onAddGuest }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const athletes = useStore((state) => state.athletes);
  const entries = useStore((state) => rowsBy(state.eventAthletes, 'event_id', eventId));
  const regular = useMemo(
    () =>
      athletes
        .filter(({ is_guest }) => !is_guest)
        .sort((one, other) => compareByName(one, other, 'firstname')),
    [athletes],
  );
  const entered = useMemo(() => new Set(entries.map((entry) => entry.athlete_id)), [entries]);
  return (
    <FormModal
      visible
      hideSave
      title={t('events.addAthletes')}
      icon={<IconUserPlus color={colors.textAccent} />}
      onClose={onClose}
    >
      <View style={styles.column}>
        <AthletesToAdd
          athletes={regular}
          added={entered}
          onAdd={(athleteId) => void addToEvent(eventId, athleteId)}
        />
        <ActionButton look="plain" label={`+ ${t('events.addGuest')}`} onPress={onAddGuest} />
      </View>
    </FormModal>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.sm },
});
