import { useCallback, useMemo, useState } from 'react';
import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import { haptics } from '@/ui/haptics';

export type SelectedSessions = ReturnType<typeof useSelectedSessions>;

/** Which sessions of a list the user has picked. They stay picked when a filter hides them. */
export function useSelectedSessions(listed: readonly ShootingSession[]) {
  /** In the order in which they were picked; null while none are being picked. */
  const [ids, setIds] = useState<ReadonlySet<string> | null>(null);
  const toggle = useCallback(
    ({ id }: ShootingSession) =>
      setIds((picked) => {
        const others = [...(picked ?? [])].filter((other) => other !== id);
        return new Set(picked?.has(id) ? others : [...others, id]);
      }),
    [],
  );
  return useMemo(() => {
    const picked = ids ?? new Set<string>();
    const areAllSelected = listed.length > 0 && picked.size === listed.length;
    return {
      isOn: ids !== null,
      ids: picked,
      areAllSelected,
      toggle,
      toggleAll: () => setIds(new Set(areAllSelected ? [] : listed.map(({ id }) => id))),
      toggleMode: () => {
        haptics.light();
        setIds(ids ? null : new Set());
      },
    };
  }, [ids, listed, toggle]);
}
