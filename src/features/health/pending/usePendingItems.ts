import { useMemo } from 'react';
import { useStore } from '@/data/store/useStore';
import type { PendingHealthItem } from '../model/pendingHealth';
import { useVisibleHealth } from '../visible/useVisibleHealth';

/** The measured values of an athlete that wait for the user's yes or no. */
export function usePendingItems(athleteId: string): readonly PendingHealthItem[] {
  const items = useStore((state) => state.pendingHealthItems);
  const { canEdit, sees } = useVisibleHealth(athleteId);
  return useMemo(
    () => (canEdit ? items.filter((item) => item.athleteId === athleteId && sees(item.type)) : []),
    [items, athleteId, canEdit, sees],
  );
}
