import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconClipboardCheck from '@tabler/icons-react-native/IconClipboardCheck';
import IconTrophy from '@tabler/icons-react-native/IconTrophy';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { sessionTitle } from '@/features/plans/model/sessionTypes';
import { formatDateShort, formatTimeOfDay } from '@/shared/dateFormat';
import type { ScreenRoutes } from '@/shared/routes';
import { RowButton } from '@/ui/components/RowButton';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { DiaryEntry } from '../model/diaryEntry';
import { entryEventIds } from '../model/entryEventIds';
import { DetailSection } from './DetailSection';
import { linkedSessionIds, plansOfEntry } from './linkedRecords';
import { useLinkedSessions } from './useLinkedSessions';

/** The events, planned sessions and shootings of an entry, as far as the device has them. */
export function LinkedSections({ entry }: { entry: DiaryEntry }) {
  return (
    <>
      <LinkedEvents entry={entry} />
      <PlannedSessions entry={entry} />
      <LinkedSessions entry={entry} />
    </>
  );
}

function LinkedEvents({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const all = useSeenState((state) => state.events);
  const events = entryEventIds(entry).flatMap((id) => rowsBy(all, 'id', id));
  if (events.length === 0) return null;
  return (
    <DetailSection title={t(events.length > 1 ? 'diary.linkedEvents' : 'diary.linkedEvent')}>
      {events.map(({ id, name, event_date, location }) => (
        <RowButton
          key={id}
          text={name}
          detail={[formatDateShort(event_date), location].filter(Boolean).join(' • ')}
          icon={<IconTrophy size={20} color={colors.textSecondary} />}
          onPress={() => navigation.navigate('EventDetail', { eventId: id })}
        />
      ))}
    </DetailSection>
  );
}

function PlannedSessions({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const completions = useSeenState((state) => state.planCompletions);
  const plans = useSeenState((state) => state.trainingPlans);
  const planned = useMemo(
    () => plansOfEntry(entry.id, completions, plans),
    [entry.id, completions, plans],
  );
  if (planned.length === 0) return null;
  return (
    <DetailSection title={t('diary.plannedSession.title')}>
      {planned.map(({ plan, session, completion: { id, status } }) => (
        <RowButton
          key={id}
          text={sessionTitle(t, session)}
          detail={`${plan.name} • ${t(`diary.plannedSession.status.${status}`, { defaultValue: status })}`}
          icon={<IconClipboardCheck size={20} color={colors.textSecondary} />}
          onPress={() =>
            navigation.navigate('PlanProgress', {
              planId: plan.id,
              athleteId: plan.athlete_id ?? entry.athlete_id,
            })
          }
        />
      ))}
    </DetailSection>
  );
}

function LinkedSessions({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { sessions, open } = useLinkedSessions(linkedSessionIds(entry));
  if (sessions.length === 0) return null;
  return (
    <DetailSection title={t('diary.linkedSessions')}>
      {sessions.map((session) => {
        const date = formatDateShort(session.session_date);
        // A race has several on one day.
        const detail = [
          formatTimeOfDay(session.session_time),
          t(`shooting.types.${session.type}`, { defaultValue: session.type }),
        ]
          .filter(Boolean)
          .join(' • ');
        return (
          <RowButton
            key={session.id}
            text={date}
            detail={detail}
            label={`${date}, ${detail}`}
            icon={<ShootingIcon size={20} color={colors.textSecondary} />}
            onPress={() => open(session)}
          />
        );
      })}
    </DetailSection>
  );
}
