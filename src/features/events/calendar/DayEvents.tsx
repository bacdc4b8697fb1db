import { useTranslation } from 'react-i18next';
import { DayPanel, DayPanelRow } from '@/ui/calendar/DayPanel';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Event } from '../model/event';
import { formatEventDateRange, isMultiDayEvent } from '../model/eventDates';
import { getEventTypeColor, getEventTypeLabel } from '../model/eventTypes';
import { useDerivedText } from '../useTakesPart';

interface Props {
  day: string;
  events: readonly Event[];
  onOpen: (event: Event) => void;
  onAdd: () => void;
}

/** What stands on a day of the calendar. */
export function DayEvents({ day, events, onOpen, onAdd }: Props) {
  const { t } = useTranslation();
  const colors = useColors();
  const derivedText = useDerivedText();
  const kindOf = ({ event_type, event_date, end_date }: Event) =>
    [
      getEventTypeLabel(event_type),
      isMultiDayEvent(event_date, end_date) && formatEventDateRange(event_date, end_date),
    ]
      .filter(Boolean)
      .join(' · ');
  return (
    <DayPanel
      day={day}
      emptyText={t('events.noEventsOnDate')}
      addLabel={t('events.addEvent')}
      onAdd={onAdd}
    >
      {events.map((event) => (
        <DayPanelRow
          key={event.id}
          color={getEventTypeColor(event.event_type, colors)}
          kind={kindOf(event)}
          name={event.name}
          details={[event.is_derived && derivedText(event), event.location]}
          onPress={() => onOpen(event)}
        />
      ))}
    </DayPanel>
  );
}
