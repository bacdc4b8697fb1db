import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { SwipeableShootingSessionRow } from '@/features/shooting/components/SwipeableShootingSessionRow';
import { deleteSession } from '@/features/shooting/deleteSession';
import { canDeleteShootingSession } from '@/features/shooting/recorder/recordingRights';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { useResponsive } from '@/ui/responsive';
import type { Event } from '../model/event';
import { isMultiDayEvent } from '../model/eventDates';
import type { ShotSession } from './athleteShooting';

interface Props {
  event: Event;
  sessions: readonly ShotSession[];
  /** Left out for whoever may not. */
  onRecord?: () => void;
}

/** One by one. */
export function EventAthleteShootings({ event, sessions, onRecord }: Props) {
  const { t } = useTranslation();
  const { isTablet } = useResponsive();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const athletes = useStore((state) => state.athletes);
  const userId = useStore((state) => state.user?.id);
  if (sessions.length === 0) {
    return (
      <EmptyState
        title={t('events.noShootingSessions')}
        actionLabel={onRecord && t('events.startShooting')}
        onAction={onRecord}
      />
    );
  }
  return (
    <View>
      {sessions.map(({ session, stance, totals }) => (
        <SwipeableShootingSessionRow
          key={session.id}
          session={session}
          stats={{ total: totals.shots, hits: totals.hits, stance }}
          isTablet={isTablet}
          showDate={isMultiDayEvent(event.event_date, event.end_date)}
          canDelete={canDeleteShootingSession(session, athletes, userId)}
          onPress={({ id, athlete_id }) =>
            navigation.navigate('ShootingSession', {
              sessionId: id,
              athleteId: athlete_id,
              eventId: event.id,
            })
          }
          onDelete={deleteSession}
        />
      ))}
    </View>
  );
}
