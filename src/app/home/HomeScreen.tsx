import { useStore } from '@/data/store/useStore';
import { AdaptiveSafeAreaView } from '@/ui/components/AdaptiveSafeAreaView';
import { GlobalSessionFAB } from './GlobalSessionFAB';
import { HomeContent } from './HomeContent';
import { HomeHeader } from './HomeHeader';
import { HomeSkeleton } from './HomeSkeleton';

/** What the next days hold for the squad, and whether the device is in step with the server. */
export function HomeScreen() {
  const isFirstSync = useStore(
    (state) => state.isAuthenticated && !state.isInitialSyncComplete && state.athletes.length === 0,
  );
  return (
    <AdaptiveSafeAreaView>
      <HomeHeader isFirstSync={isFirstSync} />
      {isFirstSync ? <HomeSkeleton /> : <HomeContent />}
      <GlobalSessionFAB />
    </AdaptiveSafeAreaView>
  );
}
