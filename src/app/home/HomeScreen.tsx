import { type ComponentProps, useState } from 'react';
import { useShallow } from 'zustand/react/shallow';
import { useStore } from '@/data/store/useStore';
import { offeredAthletes } from '@/features/shooting/recorder/recordingRights';
import { AdaptiveSafeAreaView } from '@/ui/components/AdaptiveSafeAreaView';
import { type RefreshButton, RefreshPlace } from '@/ui/components/RefreshableList';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { GlobalSessionFAB } from './GlobalSessionFAB';
import { HomeContent } from './HomeContent';
import { HomeHeader } from './HomeHeader';
import { HomeSkeleton } from './HomeSkeleton';

/** What the next days hold for the squad, and whether the device is in step with the server. */
export function HomeScreen() {
  const isFirstSync = useStore(
    (state) => state.isAuthenticated && !state.isInitialSyncComplete && state.athletes.length === 0,
  );
  const recordable = useSeenState(useShallow((records) => offeredAthletes(records, null)));
  const [refresh, setRefresh] = useState<ComponentProps<typeof RefreshButton> | null>(null);
  return (
    <RefreshPlace.Provider value={setRefresh}>
      <AdaptiveSafeAreaView>
        <HomeHeader isFirstSync={isFirstSync} refresh={refresh} />
        {isFirstSync ? <HomeSkeleton /> : <HomeContent />}
        {recordable.length > 0 && (
          <GlobalSessionFAB athleteId={recordable.length === 1 ? recordable[0]!.id : undefined} />
        )}
      </AdaptiveSafeAreaView>
    </RefreshPlace.Provider>
  );
}
