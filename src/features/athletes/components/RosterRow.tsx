import type { NavigationProp } from '@react-navigation/native';
import { memo, useMemo } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { eventsForAthlete } from '@/features/events/eventsForAthlete';
import { currentAvailabilityIn } from '@/features/health/model/availability';
import { type CoachBoardRow, signalOfAbsence } from '@/features/teams/model/readinessBoard';
import { i18n } from '@/i18n';
import { showDialog } from '@/shared/dialogs';
import type { AthletesRoutes } from '@/shared/routes';
import { athletePermissionsIn, useAthletePermissions } from '../athletePermissions';
import { askToDeleteAthlete } from '../deleteAthlete';
import type { Athlete } from '../model/athlete';
import { athleteName } from '../model/athleteName';
import { coachOf } from '../ownConnection';
import { teamSharingInfo } from '../teamSharing';
import { SwipeableAthleteRow } from './SwipeableAthleteRow';

type RowActions = ReturnType<typeof rowActions>;

/** What the rows do, the same functions for all of them. */
export function rowActions(navigation: NavigationProp<AthletesRoutes>) {
  const edit = ({ id }: Athlete) => navigation.navigate('AthleteForm', { athleteId: id });
  const remove = (athlete: Athlete) => void askToDeleteAthlete(athlete);
  return {
    open: ({ id }: Athlete) => navigation.navigate('AthleteDetail', { athleteId: id }),
    edit,
    remove,
    /** All that can be done with the athlete, as far as the user may. */
    offer: (athlete: Athlete) => {
      const { t } = i18n;
      const { canEdit, isOwner } = athletePermissionsIn(useStore.getState(), athlete.id);
      const shoot = () => navigation.navigate('ShootingSession', { athleteId: athlete.id });
      showDialog({
        title: athleteName(athlete),
        buttons: [
          ...(canEdit
            ? [
                { text: t('shooting.startShooting'), onPress: shoot },
                { text: t('common.edit'), onPress: () => edit(athlete) },
              ]
            : []),
          ...(isOwner
            ? [
                {
                  text: t('common.delete'),
                  style: 'destructive' as const,
                  onPress: () => remove(athlete),
                },
              ]
            : []),
          { text: t('common.cancel'), style: 'cancel' },
        ],
      });
    },
  };
}

interface Props {
  athlete: Athlete;
  signal?: CoachBoardRow | null;
  today: string;
  actions: RowActions;
}

/** Finds by itself what else the row tells about the athlete. */
export const RosterRow = memo(function RosterRow(props: Props) {
  const { athlete, signal, today, actions } = props;
  const { id } = athlete;
  const { canEdit, isOwner, isConnectedAthlete } = useAthletePermissions(id);
  const coach = useStore((state) => (isConnectedAthlete ? coachOf(state, id) : null));
  const sessionCount = useStore((state) => rowsBy(state.shootingSessions, 'athlete_id', id).length);
  const events = useStore((state) => state.events);
  const entries = useStore((state) => state.eventAthletes);
  const eventCount = useMemo(
    () => eventsForAthlete(events, entries, id).length,
    [events, entries, id],
  );
  const sharing = useStore(useShallow((state) => flat(teamSharingInfo(state, id))));
  const teamSharing = useMemo(
    () => (sharing.length > 0 ? { permission: sharing[0]!, teamNames: sharing.slice(1) } : null),
    [sharing],
  );
  const absence = useStore(({ athleteAvailabilities }) => {
    const own = rowsBy(athleteAvailabilities, 'athlete_id', id);
    return currentAvailabilityIn(own, id, today)?.state;
  });
  const shownSignal = useMemo(
    // The server may not have heard of it yet.
    () => (signal && absence ? { ...signal, ...signalOfAbsence(absence) } : signal),
    [signal, absence],
  );
  return (
    <SwipeableAthleteRow
      athlete={athlete}
      coach={coach}
      sessionCount={sessionCount}
      eventCount={eventCount}
      teamSharingInfo={teamSharing as ReturnType<typeof teamSharingInfo>}
      signal={shownSignal}
      onPress={actions.open}
      onOffer={canEdit || isOwner ? actions.offer : undefined}
      onEdit={canEdit ? actions.edit : undefined}
      onDelete={isOwner ? actions.remove : undefined}
    />
  );
});

/** As texts, which can be compared. */
const flat = (info: ReturnType<typeof teamSharingInfo>): string[] =>
  info ? [info.permission, ...info.teamNames] : [];
