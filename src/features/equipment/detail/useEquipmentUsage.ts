import { useEffect, useMemo, useState } from 'react';
import { rowsBy } from '@/data/rows';
import { apiClient } from '@/server/apiClient';
import type { CountedEquipment } from '@/server/endpoints/equipmentCalls';
import { logger } from '@/shared/logger';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import type { Equipment } from '../model/equipment';
import { type EquipmentUsage, lastBarrelService } from '../model/equipmentUsage';
import { ownUsage } from '../ownUsage';
import { type RoundsCacheEntry, recallRounds, rememberRounds } from './roundsCache';

interface Counted {
  /** Of whom the server has told something. */
  usage: EquipmentUsage | null;
  rounds: number | null;
  /** The last service of the barrel, as it was known then. */
  served: string;
  /** What it told another time, where it can't be asked. */
  remembered: RoundsCacheEntry | null;
  isAsked: boolean;
}

const notAsked: Counted = {
  usage: null,
  rounds: null,
  served: '',
  remembered: null,
  isAsked: false,
};

/** How much the item was used. The server knows all sessions, this device some of them. */
export function useEquipmentUsage({ id, revision, synced_at }: Equipment) {
  const today = useToday();
  const isOnline = useSeenState((state) => state.isOnline);
  const changedBySyncAt = useSeenState((state) => state.changedBySyncAt);
  const sessions = useSeenState((state) => rowsBy(state.shootingSessions, 'equipment_id', id));
  const shots = useSeenState((state) => state.shots);
  const served = useSeenState((state) =>
    lastBarrelService(rowsBy(state.equipmentMaintenance, 'equipment_id', id), today),
  );
  const [counted, setCounted] = useState(notAsked);
  const canAsk = isOnline && Boolean(revision ?? synced_at);

  // biome-ignore lint/correctness/useExhaustiveDependencies: a sync that changed something may have told the server of sessions and services
  useEffect(() => {
    // A later request has the newer answer, whichever comes first.
    let isLatest = true;
    const show = (next: Partial<Counted>) => {
      if (isLatest) setCounted((before) => ({ ...before, ...next, served, isAsked: true }));
    };
    const recall = async () =>
      show({ usage: null, rounds: null, remembered: await recallRounds(id) });
    const ask = async () => {
      try {
        const { data } = await apiClient.getEquipmentUsage(id);
        show(readCount(id, data));
      } catch (error) {
        logger.debug('[EquipmentDetail] Usage unavailable, counting locally:', error);
        await recall();
      }
    };
    void (canAsk ? ask() : recall());
    return () => {
      isLatest = false;
    };
  }, [id, canAsk, changedBySyncAt]);

  const { own, ownRounds } = useMemo(
    () => ({
      own: ownUsage(id, sessions, shots),
      ownRounds: ownUsage(id, sessions, shots, served).shots,
    }),
    [id, sessions, shots, served],
  );
  const { usage, isAsked, rounds, remembered } = counted;
  return {
    // Until the server has heard of a service, it counts from the one before.
    rounds: rounds !== null && counted.served !== served ? ownRounds : rounds,
    remembered,
    usage: usage ?? { ...own, local: isAsked },
  };
}

function readCount(id: string, data: CountedEquipment | null | undefined): Partial<Counted> {
  const usage = data?.usage ?? null;
  const rounds = data?.rounds_since_service;
  if (typeof rounds !== 'number' || !Number.isFinite(rounds)) return { usage, rounds: null };
  void rememberRounds(id, rounds);
  return { usage, rounds, remembered: null };
}
