import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { offeredAthletes } from '@/features/shooting/recorder/recordingRights';
import type { ScreenRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import type { Event } from '../model/event';
import { EventSessionRow } from './EventSessionRow';
import { type EventSession, eventSessions } from './eventSessions';
import { SelectionBar } from './SelectionBar';
import { SessionsSummary } from './SessionsSummary';
import { sessionRights } from './sessionRights';
import { useSessionSelection } from './useSessionSelection';

/** Everything that was shot at an event. */
export function EventSessionsScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const { eventId } = useRoute<RouteProp<ScreenRoutes, 'EventSessions'>>().params;
  const event = useStore((state) => rowsBy(state.events, 'id', eventId)[0]);
  const mayRecord = useSeenState(
    (state) => !event?.is_derived && offeredAthletes(state, eventId).length > 0,
  );
  const record = () =>
    navigation.navigate('ShootingSession', {
      eventId,
      sessionType: event?.event_type === 'competition' ? 'race' : 'training',
    });
  return (
    <ScreenFrame
      title={t('shooting.allShootings')}
      subtitle={event?.name}
      onBack={navigation.goBack}
      actions={
        event &&
        mayRecord && <HeaderButton Icon={PlusIcon} label={t('common.add')} onPress={record} />
      }
    >
      {event ? (
        <Sessions event={event} onRecord={mayRecord ? record : undefined} />
      ) : (
        <EmptyState title={t('events.eventNotFound')} />
      )}
    </ScreenFrame>
  );
}

function Sessions({ event, onRecord }: { event: Event; onRecord?: () => void }) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const shootingSessions = useSeenState((state) => state.shootingSessions);
  const shots = useSeenState((state) => state.shots);
  const people = useStore(
    useShallow((state) => ({
      user: state.user,
      athletes: state.athletes,
      athleteConnections: state.athleteConnections,
      teams: state.teams,
      athleteTeams: state.athleteTeams,
      events: state.events,
      eventAthletes: state.eventAthletes,
    })),
  );
  const sessions = useMemo(
    () => eventSessions({ shootingSessions, shots }, event.id),
    [shootingSessions, shots, event.id],
  );
  const rights = useMemo(
    () =>
      new Map(sessions.map(({ session }) => [session.id, sessionRights(people, event, session)])),
    [sessions, people, event],
  );
  const selection = useSessionSelection(rights);
  const { isSelectable, selected, toggle } = selection;
  const isSelecting = selected.length > 0;
  const isAnySelectable = sessions.some(({ session }) => isSelectable(session.id));
  const isSelected = (id: string) => {
    if (!isAnySelectable) return undefined;
    return isSelectable(id) ? selected.includes(id) : null;
  };
  const open = ({ id, athlete_id }: EventSession['session']) =>
    navigation.navigate('ShootingSession', {
      sessionId: id,
      athleteId: athlete_id,
      eventId: event.id,
    });
  const types = new Set(
    sessions.flatMap(({ session }) =>
      selection.changeable.includes(session.id) ? session.type : [],
    ),
  );
  return (
    <>
      <RefreshableList
        data={sessions}
        extraData={selected.join()}
        keyExtractor={({ session }) => session.id}
        renderItem={({ item }) => (
          <EventSessionRow
            item={item}
            isSelected={isSelected(item.session.id)}
            canDelete={rights.get(item.session.id)!.canDelete}
            isSelecting={isSelecting}
            onToggle={() => toggle(item.session.id)}
            onPress={() => open(item.session)}
          />
        )}
        rowsInFrame={2}
        ListHeaderComponent={<SessionsSummary sessions={sessions} />}
        ListEmptyComponent={
          <EmptyState
            icon={<ShootingIcon size={48} color={colors.textSecondary} />}
            title={t('events.noShootingSessions')}
            actionLabel={onRecord && `+ ${t('shooting.startShooting')}`}
            onAction={onRecord}
          />
        }
      />
      {isSelecting && (
        <SelectionBar
          selection={selection}
          commonType={types.size === 1 ? [...types][0] : undefined}
        />
      )}
    </>
  );
}
