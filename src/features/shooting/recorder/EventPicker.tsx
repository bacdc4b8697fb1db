import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { Event } from '@/features/events/model/event';
import { FormModal } from '@/ui/components/FormModal';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { requestEvent } from './commands';
import { EventBadge } from './controls/EventBadge';
import { PickerRow } from './PickerRow';
import { offeredEvents } from './recordingRights';
import { useBookState, useDisplaySetting, useRecorder } from './useRecorder';

export function EventPicker({ visible, onClose }: { visible: boolean; onClose: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <FormModal
      hideSave
      visible={visible}
      onClose={onClose}
      title={t('events.selectEvent')}
      icon={<CalendarIcon color={colors.textAccent} />}
    >
      <EventList onClose={onClose} />
    </FormModal>
  );
}

function EventList({ onClose }: { onClose: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const recorder = useRecorder();
  const behavior = useDisplaySetting('eventSwitchBehavior');
  const athleteId = useBookState((state) => state.athleteId);
  const selectedId = useBookState((state) => state.eventId);
  const athlete = useStore((records) => rowsBy(records.athletes, 'id', athleteId)[0]);
  const events = useStore(useShallow((records) => offeredEvents(records, athleteId)));
  const choose = async (event: Event) => {
    await requestEvent(recorder, event.id);
    onClose();
  };
  return (
    <View role="radiogroup">
      <Text style={styles.hint}>
        {t(
          behavior === 'reassign'
            ? 'shooting.eventSwitchReassignDesc'
            : 'shooting.eventSwitchNewDesc',
        )}
      </Text>
      {athlete && (
        <Text style={styles.hint}>
          {t('events.eventsForAthlete', { name: athleteName(athlete) })}
        </Text>
      )}
      {events.length === 0 && (
        <Text style={styles.empty}>
          {t(athlete ? 'events.noEventsForAthlete' : 'events.noEventsAvailable')}
        </Text>
      )}
      {events.map((event) => {
        const isSelected = event.id === selectedId;
        return (
          <PickerRow key={event.id} isSelected={isSelected} onPress={() => void choose(event)}>
            <EventBadge
              type={event.event_type}
              letters={letters[event.event_type] ?? 'T'}
              size={36}
              textSize={14}
            />
            <View style={styles.texts}>
              <Text numberOfLines={1} style={[styles.name, isSelected && styles.selectedName]}>
                {event.name}
              </Text>
              <Text style={styles.date}>{event.event_date}</Text>
            </View>
          </PickerRow>
        );
      })}
    </View>
  );
}

const letters: Partial<Record<Event['event_type'], string>> = {
  competition: 'C',
  training_camp: 'TC',
};

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    hint: { marginBottom: 12, fontSize: 13, color: colors.textSecondary },
    empty: { fontSize: 14, color: colors.textSecondary },
    texts: { flex: 1 },
    name: { fontSize: 16, fontWeight: typography.weights.medium, color: colors.text },
    selectedName: { color: colors.textAccent },
    date: { fontSize: 12, color: colors.textSecondary },
  }),
);
