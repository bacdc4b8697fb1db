import { useTranslation } from 'react-i18next';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { Event } from '@/features/events/model/event';
import { formatEventDateRangeWithYear } from '@/features/events/model/eventDates';
import { getEventTypeInitials } from '@/features/events/model/eventTypes';
import { FormModal } from '@/ui/components/FormModal';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { requestEvent } from './commands';
import { EventBadge } from './controls/EventBadge';
import { PickerList, PickerRow } from './PickerList';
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
  const recorder = useRecorder();
  const behavior = useDisplaySetting('eventSwitchBehavior');
  const athleteId = useBookState((state) => state.athleteId);
  const selectedId = useBookState((state) => state.eventId);
  const athlete = useStore((records) => rowsBy(records.athletes, 'id', athleteId)[0]);
  const events = useStore(useShallow((records) => offeredEvents(records, athleteId)));
  const choose = (event: Event) => {
    requestEvent(recorder, event.id);
    onClose();
  };
  return (
    <PickerList
      hints={[
        t(
          behavior === 'reassign'
            ? 'shooting.eventSwitchReassignDesc'
            : 'shooting.eventSwitchNewDesc',
        ),
        ...(athlete ? [t('events.eventsForAthlete', { name: athleteName(athlete) })] : []),
      ]}
      emptyText={t(athlete ? 'events.noEventsForAthlete' : 'events.noEventsAvailable')}
    >
      {events.map((event) => (
        <PickerRow
          key={event.id}
          badge={
            <EventBadge
              type={event.event_type}
              letters={getEventTypeInitials(event.event_type === 'other' ? null : event.event_type)}
              size={36}
              textSize={14}
            />
          }
          name={event.name}
          detail={formatEventDateRangeWithYear(event.event_date, event.end_date)}
          isSelected={event.id === selectedId}
          onPress={() => choose(event)}
        />
      ))}
    </PickerList>
  );
}
