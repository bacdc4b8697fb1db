import { type RouteProp, StackActions, useNavigation, useRoute } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { writeEdit } from '@/data/storage/recordEdit';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { parseDate, toDateString } from '@/shared/days';
import type { ScreenRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FormField } from '@/ui/components/FormField';
import { FormScreen } from '@/ui/components/FormScreen';
import { IconChips } from '@/ui/components/IconChips';
import { LabelledChips } from '@/ui/components/LabelledChips';
import { useRecordForm } from '@/ui/hooks/useRecordForm';
import { spacing } from '@/ui/theme/tokens';
import { EVENT_TYPES } from '../model/event';
import { eventAccess } from '../model/eventAccess';
import { detailsOf, fieldsOf, withFirstDay } from '../model/eventFields';
import { getEventTypeLabel } from '../model/eventTypes';

/** Adds an event, or changes what it says; who takes part stands on the event's own page. */
export function EventFormScreen() {
  const { t } = useTranslation();
  const { eventId, initialDate } = useRoute<RouteProp<ScreenRoutes, 'EventForm'>>().params ?? {};
  const form = useEventForm(eventId, initialDate);
  const { fields, change, text } = form;
  const { event_date, end_date, event_type } = fields;
  const firstDay = parseDate(event_date);
  return (
    <FormScreen
      title={t(eventId ? 'events.editEvent' : 'events.addEvent')}
      form={form}
      notFoundText={t('events.notFound')}
    >
      <View style={styles.column}>
        <FormField
          {...text('name')}
          label={t('events.eventName')}
          required
          autoFocus={!eventId}
          maxLength={255}
        />
        <FormField
          {...text('location')}
          label={t('events.location')}
          placeholder={t('events.locationPlaceholder')}
          maxLength={255}
        />
        <LabelledChips label={t('events.type')}>
          <IconChips
            label={t('events.type')}
            options={EVENT_TYPES.map((key) => ({ key, label: getEventTypeLabel(key) }))}
            value={event_type}
            onPress={(key) => change({ event_type: key })}
          />
        </LabelledChips>
        <View>
          <DatePickerField
            label={t('events.date')}
            value={firstDay}
            onChange={(date) => change(withFirstDay(fields, toDateString(date)))}
          />
          {end_date ? (
            <>
              <DatePickerField
                label={t('events.endDate')}
                value={parseDate(end_date)}
                minimumDate={firstDay}
                onChange={(date) => change({ end_date: toDateString(date) })}
              />
              <ActionButton
                look="quiet"
                label={t('events.removeEndDate')}
                onPress={() => change({ end_date: null })}
              />
            </>
          ) : (
            <ActionButton
              look="quiet"
              label={`+ ${t('events.addEndDate')}`}
              onPress={() => change({ end_date: event_date })}
            />
          )}
        </View>
        <FormField
          {...text('notes')}
          label={t('events.notes')}
          placeholder={t('events.notesForEvent')}
          multiline
        />
      </View>
    </FormScreen>
  );
}

function useEventForm(id: string | undefined, initialDate: string | undefined) {
  const { t } = useTranslation();
  const navigation = useNavigation();
  return useRecordForm({
    collection: 'events',
    id,
    fieldsOf: (event) => fieldsOf(event, initialDate),
    valuesOf: detailsOf,
    problemIn: ({ name, event_date, end_date }) => {
      if (!name.trim()) return t('events.nameRequired');
      return end_date && end_date < event_date && t('events.endDateBeforeStart');
    },
    canEdit: (event) => !event || eventAccess(event, useStore.getState().user?.id).canEdit,
    save: (edit) =>
      storage.change((draft) => writeEdit(draft, 'events', edit, { user_id: edit.userId })),
    goneText: t('events.notFound'),
    // The way back from a new event's page must not lead into its form.
    onSaved: id
      ? undefined
      : (eventId) => navigation.dispatch(StackActions.replace('EventDetail', { eventId })),
  });
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
});
