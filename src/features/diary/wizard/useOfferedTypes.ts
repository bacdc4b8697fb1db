import { useMemo } from 'react';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import type { ActivityType } from '../model/diaryActivity';
import { recentActivityTypes } from '../model/recentActivityTypes';

const QUICK_DEFAULT_TYPES: ActivityType[] = [
  'running',
  'skiing',
  'shooting',
  'strength',
  'rest',
  'other',
];

/** The athlete's last four; where there are fewer, common ones make it six. */
export function useOfferedTypes(athleteId: string | undefined): ActivityType[] {
  const entries = useStore((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  return useMemo(() => {
    const recent = recentActivityTypes(entries, () => [], 4);
    if (recent.length === 4) return recent;
    return [...new Set([...recent, ...QUICK_DEFAULT_TYPES])].slice(0, 6);
  }, [entries]);
}
