/*
 * Shows athletes, teams or equipment under one set of tabs, with header buttons that suit the
 * chosen one. Only the selected view is mounted, so the search texts and the open archive are kept
 * here and survive a change of tab. All three views share one refresh, which syncs everything and
 * then reloads today's board, from which the roster's signals are made. Until the first sync has
 * brought athletes, a skeleton takes the place of the whole screen.
 */
import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { useStore } from '@/data/store/useStore';
import { EquipmentListView } from '@/features/equipment/list/EquipmentListView';
import { indexRowsByAthlete } from '@/features/teams/board/signals';
import { useTodaysBoard } from '@/features/teams/board/useTodaysBoard';
import { TeamsListView } from '@/features/teams/list/TeamsListView';
import { syncManager } from '@/server/syncManager';
import type { AthletesRoutes } from '@/shared/routes';
import { HeaderButton } from '@/ui/components/HeaderButton';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { SegmentTabs } from '@/ui/components/SegmentTabs';
import { SkeletonList } from '@/ui/components/Skeletons';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { RosterView } from '../components/RosterView';
import { SquadTools } from '../components/SquadTools';

/**
 * The order of the keys is the order of the tabs. The title heads the screen and the label names
 * the tab.
 */
const segments = {
  athletes: { title: 'athletes.title', label: 'athletes.allAthletes' },
  teams: { title: 'teams.title', label: 'teams.teams' },
  equipment: { title: 'equipment.title', label: 'equipment.title' },
} as const;

/**
 * Derived from the object, so a new entry there becomes a valid segment by itself. It still needs
 * its own view and header buttons below.
 */
type Segment = keyof typeof segments;

/** The squad, its teams and its equipment. */
export function AthletesScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const [segment, setSegment] = useState<Segment>('athletes');
  // One text for each list that can be searched. Equipment has none here.
  const [searches, setSearches] = useState({ athletes: '', teams: '' });
  const [isArchiveOpen, setIsArchiveOpen] = useState(false);
  const { board, load: loadBoard } = useTodaysBoard('AthletesScreen');
  // Undefined while no board is loaded, which the roster can tell from a board without any
  // signals. The index is rebuilt only when the board changes.
  const signals = useMemo(
    () => (board === undefined ? undefined : indexRowsByAthlete(board)),
    [board],
  );
  const { notice, ...refresh } = useRefresh(async () => {
    // With all that belongs to them: an athlete who came alone would read as one who has never trained.
    const { success } = await syncManager.forceSync();
    // The board is read again only after a successful sync, since a failed one gives no reason to.
    if (success) loadBoard();
    // Tells useRefresh whether the refresh worked.
    return success;
  });
  // All three conditions are needed. Athletes already on the device are shown at once, even if the
  // sync is not complete, and someone who is not signed in sees the normal empty screen instead of
  // waiting for a sync.
  const isFirstSync = useStore(
    (state) => state.isAuthenticated && !state.isInitialSyncComplete && state.athletes.length === 0,
  );
  // Comes after the hooks, because this branch is left as soon as the sync completes and the
  // number of hooks must not change then.
  if (isFirstSync) {
    return (
      <ScreenFrame title={t('athletes.title')}>
        <SkeletonList count={5} itemHeight={72} />
      </ScreenFrame>
    );
  }
  // The props that the roster and the team list have in common. The parameter accepts only keys of
  // searches, so 'equipment' would not compile.
  const listOf = (name: keyof typeof searches) => ({
    ...refresh,
    search: searches[name],
    // Starts from the latest state and replaces one key. After 'Ida' for athletes, typing 'A' for
    // teams gives both texts, not just the second.
    onSearch: (text: string) => setSearches((before) => ({ ...before, [name]: text })),
  });
  // The forms are opened with empty params, which stands for a new record. The tabs are built from
  // the keys of segments; the cast is needed because Object.keys returns plain strings.
  return (
    <ScreenFrame
      title={t(segments[segment].title)}
      actions={
        <>
          {segment === 'athletes' && (
            <>
              <SquadTools />
              <HeaderButton
                Icon={PlusIcon}
                label={t('athletes.addAthlete')}
                onPress={() => navigation.navigate('AthleteForm', {})}
              />
            </>
          )}
          {segment === 'teams' && (
            <>
              <SquadTools isForTeams />
              <HeaderButton
                Icon={PlusIcon}
                label={t('teams.addTeam')}
                onPress={() => navigation.navigate('TeamForm', {})}
              />
            </>
          )}
          {segment === 'equipment' && (
            <HeaderButton
              Icon={PlusIcon}
              label={t('equipment.addEquipment')}
              onPress={() => navigation.navigate('EquipmentForm', {})}
            />
          )}
        </>
      }
    >
      <SegmentTabs
        tabs={(Object.keys(segments) as Segment[]).map((key) => ({
          key,
          label: t(segments[key].label),
        }))}
        selectedKey={segment}
        onSelect={setSegment}
      />
      <RefreshFailedNotice {...notice} />
      {segment === 'athletes' && (
        <RosterView
          {...listOf('athletes')}
          signals={signals}
          isArchiveOpen={isArchiveOpen}
          onToggleArchive={() => setIsArchiveOpen(!isArchiveOpen)}
        />
      )}
      {segment === 'teams' && <TeamsListView {...listOf('teams')} />}
      {segment === 'equipment' && <EquipmentListView {...refresh} />}
    </ScreenFrame>
  );
}
