import { STORAGE_KEYS } from '@/data/storage/keys';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { isRefusal } from '@/server/apiError';
import { whyFailed } from '@/server/whyFailed';
import { useServerReport } from '@/ui/hooks/useServerReport';
import { useToday } from '@/ui/hooks/useToday';
import type { ReadinessByAthlete, SharedReadiness } from '../model/sharedReadiness';

type Answer = ReturnType<typeof apiClient.getReadiness>;

/** A page shows the readiness in several places, which ask at the same moment. */
const asked = new Map<string, Answer>();

function ask(athleteId: string): Answer {
  const running = asked.get(athleteId);
  if (running) return running;
  const answer = apiClient.getReadiness(athleteId).finally(() => asked.delete(athleteId));
  asked.set(athleteId, answer);
  return answer;
}

/** Null forgets it. */
function keep(athleteId: string, readiness: SharedReadiness | null): Promise<void> {
  return storage.change(async (draft) => {
    const { [athleteId]: _, ...others } = await draft.get<ReadinessByAthlete>(
      STORAGE_KEYS.SHARED_READINESS,
      {},
    );
    draft.set(
      STORAGE_KEYS.SHARED_READINESS,
      readiness ? { ...others, [athleteId]: readiness } : others,
    );
  });
}

interface Told {
  /** What the server last said, as long as it is shared; also without a network. */
  readiness: SharedReadiness | null;
  /** Why there is nothing. */
  problem: string | null;
}

export function useSharedReadiness(athleteId: string, isShared: boolean): Told {
  const kept = useStore((state) => state.sharedReadiness[athleteId]);
  const today = useToday();
  const { error } = useServerReport<SharedReadiness>({
    key: `${athleteId} ${today}`,
    isWanted: isShared,
    ask: () => ask(athleteId),
    onAnswer: (readiness) => readiness && void keep(athleteId, readiness),
    onFailure: (error) => {
      if (isRefusal(error)) void keep(athleteId, null);
    },
  });
  const readiness = (isShared && kept) || null;
  const hasFailed = isShared && !readiness && error;
  return { readiness, problem: hasFailed ? whyFailed(error, 'common.loadFailed') : null };
}
