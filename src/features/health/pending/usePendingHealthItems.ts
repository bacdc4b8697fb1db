import { useMemo } from 'react';
import { useStore } from '@/data/store/useStore';
import type { PendingHealthItem } from '../model/pendingHealth';
import { useVisibleHealth } from '../visible/useVisibleHealth';

/** The athlete's measured values that wait for a yes or no; none for whoever may not say it. */
export function usePendingHealthItems(athleteId: string): PendingHealthItem[] {
  const items = useStore((state) => state.pendingHealthItems);
  const { canEdit, sees } = useVisibleHealth(athleteId);
  return useMemo(
    () => items.filter((item) => canEdit && item.athleteId === athleteId && sees(item.type)),
    [items, canEdit, athleteId, sees],
  );
}
