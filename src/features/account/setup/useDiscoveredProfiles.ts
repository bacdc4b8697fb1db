import { useCallback, useEffect, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import {
  type AthleteConnection,
  type DiscoveredAthlete,
  isInvitation,
} from '@/features/sharing/model/athleteConnection';
import { apiClient } from '@/server/apiClient';
import { logger } from '@/shared/logger';

/** The coach may have invited the user to it already. */
export type OfferedProfile = DiscoveredAthlete & { invitation?: AthleteConnection };

const invitedProfile = (invitation: AthleteConnection): OfferedProfile => {
  const { athlete_id: id, athlete } = invitation;
  const { firstname, full_name, coach } = athlete ?? {};
  return { id, firstname, full_name, coach_name: coach?.name, invitation };
};

/** Asks the server for profiles under the user's e-mail address whenever there is a network. */
export function useDiscoveredProfiles() {
  const isOnline = useStore((state) => state.isOnline);
  const [profiles, setProfiles] = useState<OfferedProfile[]>([]);
  const [state, setState] = useState<'idle' | 'asking' | 'failed'>('idle');

  const ask = useCallback(async () => {
    setState('asking');
    try {
      const [{ data: connections = [] }, { data: discovered = [] }] = await Promise.all([
        apiClient.getMyConnections(),
        apiClient.discoverAthletes(),
      ]);
      setProfiles([...connections.filter(isInvitation).map(invitedProfile), ...discovered]);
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
