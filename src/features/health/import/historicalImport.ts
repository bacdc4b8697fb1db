import { create } from 'zustand';
import { sameSession } from '@/server/auth/sameSession';
import { haptics } from '@/ui/haptics';
import {
  type HistoricalImportProgress,
  type HistoricalImportResult,
  runHistoricalImport,
} from './runHistoricalImport';
import { asHealthSyncError } from './syncEngine';

interface HistoricalImport {
  progress: HistoricalImportProgress | null;
  /** Null while it runs. */
  result: HistoricalImportResult | null;
  isOwn: () => boolean;
}

const useLastImport = create<HistoricalImport | null>(() => null);

/** It goes on when nobody looks, and is there when they look again. Null when there is none. */
export const useHistoricalImport = () => useLastImport((last) => (last?.isOwn() ? last : null));

/** Its result was read. */
export function closeHistoricalImport(): void {
  if (useLastImport.getState()?.result) useLastImport.setState(null, true);
}

/** Does nothing while the user's last one runs. */
export async function startHistoricalImport(
  athleteId: string,
  userId: string,
  startDate: Date,
): Promise<void> {
  const last = useLastImport.getState();
  if (last?.isOwn() && !last.result) return;
  const isOwn = sameSession();
  useLastImport.setState({ progress: null, result: null, isOwn }, true);
  const show = (news: Partial<HistoricalImport>) =>
    useLastImport.setState(
      (shown) => (shown?.isOwn === isOwn ? { ...shown, ...news } : shown),
      true,
    );
  const result = await runHistoricalImport(athleteId, userId, startDate, (progress) =>
    show({ progress }),
  ).catch((failure) => ({
    sleepRecords: 0,
    fitnessMetrics: 0,
    bbtRecords: 0,
    error: asHealthSyncError(failure),
  }));
  show({ result });
  if (result.error) haptics.error();
  else haptics.success();
}
