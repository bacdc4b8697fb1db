import { rowsBy } from '@/data/rows';
import { STORAGE_KEYS } from '@/data/storage/keys';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { apiClient } from '@/server/apiClient';
import { isRefusal } from '@/server/apiError';
import { whyFailed } from '@/server/whyFailed';
import { useServerReport } from '@/ui/hooks/useServerReport';
import { useToday } from '@/ui/hooks/useToday';
import { type ReadinessByAthlete, type SharedReadiness, sharingOf } from '../model/sharedReadiness';

type Answer = ReturnType<typeof apiClient.getReadiness>;

/** A page shows the readiness in several places, which ask at the same moment. */
const asked = new Map<string, Answer>();

function ask(athleteId: string, sharing: string): Answer {
  const key = `${athleteId} ${sharing}`;
  const running = asked.get(key);
  if (running) return running;
  const answer = apiClient.getReadiness(athleteId).finally(() => asked.delete(key));
  asked.set(key, answer);
  return answer;
}

/** Null forgets it. */
function keep(athleteId: string, readiness: ReadinessByAthlete[string] | null): Promise<void> {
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
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const cycleSettings = useStore((state) => state.cycleSettings[athleteId]);
  const sharing = sharingOf(athlete, cycleSettings);
  const today = useToday();
  const { error } = useServerReport<SharedReadiness>({
    key: `${athleteId} ${today} ${sharing}`,
    isWanted: isShared,
    ask: () => ask(athleteId, sharing),
    onAnswer: (readiness) => readiness && void keep(athleteId, { ...readiness, sharing }),
    onFailure: (error) => {
      if (isRefusal(error)) void keep(athleteId, null);
    },
  });
  const readiness = isShared && kept?.sharing === sharing ? kept : null;
  const hasFailed = isShared && !readiness && error;
  return { readiness, problem: hasFailed ? whyFailed(error, 'common.loadFailed') : null };
}
