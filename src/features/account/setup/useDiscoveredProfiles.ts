import { useCallback, useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import type { DiscoveredAthlete } from '@/features/sharing/model/athleteConnection';
import { apiClient } from '@/server/apiClient';
import { logger } from '@/shared/logger';

/** Asks the server for profiles under the user's e-mail address whenever there is a network. */
export function useDiscoveredProfiles() {
  const isOnline = useStore((state) => state.isOnline);
  const [profiles, setProfiles] = useState<DiscoveredAthlete[]>([]);
  const [state, setState] = useState<'idle' | 'asking' | 'failed'>('idle');

  const ask = useCallback(async () => {
    setState('asking');
    try {
      setProfiles((await apiClient.discoverAthletes()).data ?? []);
      setState('idle');
    } catch (error) {
      logger.error('[CreateAthleteStep] Failed to discover athletes:', error);
      setState('failed');
    }
  }, []);
  useEffect(() => {
    if (isOnline) void ask();
  }, [isOnline, ask]);
  return { profiles, state, ask };
}
