import IconCircle from '@tabler/icons-react-native/IconCircle';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { formatDate } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { SmallButton } from '../inputs/SmallButton';
import { eventCandidates } from '../model/eventCandidates';
import { EntrySection, type InForm } from './EntrySection';

/** Races and camps on which the entry shows. */
export function LinkedEventsSection({ form, sections, athleteId }: InForm) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { entry_date, event_ids: linked } = form.fields;
  const events = useStore((state) => state.events);
  const entered = useStore((state) => rowsBy(state.eventAthletes, 'athlete_id', athleteId));
  const offered = useMemo(() => {
    const enteredIds = new Set(entered.map(({ event_id }) => event_id));
    return eventCandidates(events, linked, enteredIds, entry_date);
  }, [events, entered, linked, entry_date]);
  const missing = linked.filter((id) => rowsBy(events, 'id', id).length === 0).length;

  return (
    <>
      {offered.length > 0 && (
        <EntrySection
          sections={sections}
          name="event"
          title={t('diary.linkedEvents')}
          Icon={CalendarIcon}
          count={linked.length}
        >
          <Text style={styles.note}>{t('diary.linkedEventsHint')}</Text>
          {offered.map(({ id, name, event_date, location }) => {
            const isLinked = linked.includes(id);
            const Mark = isLinked ? IconCircleCheck : IconCircle;
            return (
              <Pressable
                key={id}
                role="checkbox"
                aria-checked={isLinked}
                aria-label={name}
                onPress={() => {
                  haptics.light();
                  form.chooseEvents(
                    isLinked ? linked.filter((other) => other !== id) : [...linked, id],
                  );
                }}
                testID={`diary-event-option-${id}`}
                style={styles.event}
              >
                <Mark size={24} color={isLinked ? colors.textAccent : colors.textSecondary} />
                <View style={styles.words}>
                  <Text style={styles.name}>{name}</Text>
                  <Text style={styles.note}>
                    {[formatDate(event_date), location].filter(Boolean).join(' · ')}
                  </Text>
                </View>
              </Pressable>
            );
          })}
          {linked.length > 0 && (
            <SmallButton
              label={t(linked.length > 1 ? 'diary.clearEventLinks' : 'diary.clearEventLink')}
              onPress={() => form.chooseEvents([])}
              testID="diary-clear-event-links"
            />
          )}
        </EntrySection>
      )}
      {missing > 0 && (
        <Text testID="diary-linked-event-unavailable" style={styles.note}>
          {t('diary.linkedEventsUnavailable', { count: missing })}
        </Text>
      )}
    </>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    event: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm, minHeight: 48 },
    words: { flex: 1 },
    name: { ...typography.body, color: colors.text },
    note: { ...typography.caption, color: colors.textSecondary },
  }),
);
