/*
 * Lists the shooting sessions of one athlete, with filters, pull to refresh and a mode for
 * selecting several at once. The store's sessions and shots run through listedSessions together
 * with the filter, and the result feeds both the list and the selection. Editing rights decide
 * whether the add, select and delete controls exist at all. Gaining focus while online starts a
 * sync, whose results come back through the store.
 */
import {
  type NavigationProp,
  type RouteProp,
  useFocusEffect,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconSquareCheck from '@tabler/icons-react-native/IconSquareCheck';
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { syncManager } from '@/server/syncManager';
import type { AthletesRoutes } from '@/shared/routes';
import { EmptyState } from '@/ui/components/EmptyState';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { CheckIcon, PlusIcon } from '@/ui/icons/actionIcons';
import { ShootingIcon } from '@/ui/icons/sportIcons';
import { useColors } from '@/ui/theme/ThemeProvider';
import { useAthletePermissions } from '../athletePermissions';
import { AthleteNotFound } from '../components/AthleteNotFound';
import { AthleteSessionRow } from '../components/AthleteSessionRow';
import { SessionFilters } from '../components/SessionFilters';
import { SessionSelectionBar } from '../components/SessionSelectionBar';
import { listedSessions, type SessionFilter } from '../listedSessions';
import { athleteName } from '../model/athleteName';
import { useSelectedSessions } from '../useSelectedSessions';
import { useWithheld } from '../useWithheld';

/** All that one athlete ever shot. */
export function AthleteSessionsScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'AthleteSessions'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const { canEdit } = useAthletePermissions(athleteId);
  // The reason for an empty list: either the sessions are withheld from this viewer, or there are
  // none. It is shown only when no filter is set.
  const nothing = useWithheld(athleteId) ? 'athletes.withheld' : 'shooting.noShootings';
  // Null means that the filter is off, so the list starts with everything.
  const [filter, setFilter] = useState<SessionFilter>({ type: null, stance: null });
  const shootingSessions = useStore((state) => state.shootingSessions);
  const shots = useStore((state) => state.shots);
  // Other renders, such as ticking a row, reuse the same array. It is built again only when the
  // records, the athlete or the filter change.
  const sessions = useMemo(
    () => listedSessions({ shootingSessions, shots }, athleteId, filter),
    [shootingSessions, shots, athleteId, filter],
  );
  // The notice is shown above the list; what remains are the props that the list itself takes.
  const { notice, ...refresh } = useRefresh();
  useSyncOnFocus();
  // Without a sessionId the same screen starts a new session; open below passes one.
  const record = () => navigation.navigate('ShootingSession', { athleteId });
  // Keeps its identity between renders, so a row gets the same handler each time and passes its
  // own session in.
  const open = useCallback(
    ({ id }: ShootingSession) =>
      navigation.navigate('ShootingSession', { athleteId, sessionId: id }),
    [navigation, athleteId],
  );

  // Works on the filtered sessions, not on all that the athlete has.
  const selection = useSelectedSessions(sessions);
  // The right to edit can be withdrawn while the mode is on, for example by a sync. The mode then
  // ends on screen although selection.isOn is still true.
  const isSelecting = canEdit && selection.isOn;

  // Stays below the hooks, which must run in the same number on every render.
  if (!athlete) return <AthleteNotFound />;
  // The selection is passed as extraData because the list watches its data, and ticking a row does
  // not change that. While selecting, the rows lose their delete button and get true or false for
  // isSelected; otherwise it is undefined, which differs from 'not selected'. An empty list says
  // 'no results' when a filter is set, and gives the actual reason when none is.
  return (
    <ScreenFrame
      athleteId={athleteId}
      title={t('shooting.shootings')}
      subtitle={athleteName(athlete)}
      onBack={navigation.goBack}
      actions={
        canEdit && (
          <>
            <HeaderButton
              Icon={isSelecting ? CheckIcon : IconSquareCheck}
              label={t(isSelecting ? 'shooting.exitSelection' : 'shooting.selectShootings')}
              isOn={isSelecting}
              onPress={selection.toggleMode}
            />
            <HeaderButton Icon={PlusIcon} label={t('shooting.newShooting')} onPress={record} />
          </>
        )
      }
    >
      <RefreshFailedNotice {...notice} />
      <RefreshableList
        {...refresh}
        data={sessions}
        extraData={selection}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <AthleteSessionRow
            session={item}
            canDelete={canEdit && !isSelecting}
            isSelected={isSelecting ? selection.ids.has(item.id) : undefined}
            onSelect={selection.toggle}
            onPress={open}
          />
        )}
        initialNumToRender={10}
        windowSize={7}
        ListHeaderComponent={<SessionFilters filter={filter} onChange={setFilter} />}
        ListEmptyComponent={
          <EmptyState
            icon={<ShootingIcon size={48} color={colors.textSecondary} />}
            title={t(filter.type || filter.stance ? 'common.noResults' : nothing)}
            actionLabel={canEdit ? t('shooting.newShooting') : undefined}
            onAction={record}
          />
        }
      />
      {isSelecting && <SessionSelectionBar athleteId={athleteId} selection={selection} />}
    </ScreenFrame>
  );
}

/** Others may have shot for the athlete meanwhile. */
function useSyncOnFocus(): void {
  const isOnline = useStore((state) => state.isOnline);
  // Runs on each focus, and again when the connection returns while the screen is in front. The
  // callback must be memoized, or the effect would run after every render and sync each time.
  useFocusEffect(
    useCallback(() => {
      // Nothing waits for the result: the screen shows what the store has and updates once the
      // sync has written to it.
      if (isOnline) void syncManager.forceSync();
    }, [isOnline]),
  );
}
