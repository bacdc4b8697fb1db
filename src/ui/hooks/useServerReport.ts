import { useIsFocused } from '@react-navigation/native';
import { useEffect, useEffectEvent, useState } from 'react';
import { useStore } from '@/data/store/useStore';
import { type ApiError, isApiError, isRefusal } from '@/server/apiError';
import { logger } from '@/shared/logger';
import { useSeenState } from './useSeenState';

interface Request<Data> {
  /** What the answer depends on; another key makes an answer worthless. */
  key: string;
  /** An answer that was wanted once is held until the key changes. */
  isWanted?: boolean;
  /** It stays when its screen comes back into sight, unless something has changed meanwhile. */
  isLasting?: boolean;
  ask: () => Promise<{ data: Data | null } | null | undefined>;
  onAnswer?: (data: Data | null) => void;
  /** Only when no earlier answer is left to show. */
  onFailure?: (error: ApiError) => void;
  /** Of a failure, which is not logged without it. */
  logText?: string;
}

interface Answer<Data> {
  key: string;
  data?: Data | null;
  error?: ApiError;
}

/**
 * What the server has computed. It is asked again whenever its screen comes into sight, the network
 * returns or a synchronisation has changed something; until then the old answer stays. Only the latest
 * request is heard.
 */
export function useServerReport<Data>(request: Request<Data>) {
  const { key, isWanted = true, isLasting = false } = request;
  const isSeen = useIsFocused() || isLasting;
  const isOnline = useStore((state) => state.isOnline);
  const changedBySyncAt = useSeenState((state) => state.changedBySyncAt);
  const [answer, setAnswer] = useState<Answer<Data>>();
  const held = answer?.key === key ? answer : undefined;

  const start = useEffectEvent(() => {
    // Without a network an old answer is as good as it gets; the first request finds out by itself.
    if (!isOnline && held) return;
    if (held?.data === undefined) setAnswer(undefined);
    let isCurrent = true;
    const load = async () => {
      try {
        const data = (await request.ask())?.data ?? null;
        if (!isCurrent) return;
        setAnswer({ key, data });
        request.onAnswer?.(data);
      } catch (failure) {
        if (!isCurrent) return;
        if (request.logText) logger.error(request.logText, failure);
        // No user reads what broke on the device.
        const error = isApiError(failure) ? failure : { message: '' };
        const data = isRefusal(error) ? undefined : held?.data;
        setAnswer({ key, data, error });
        if (data === undefined) request.onFailure?.(error);
      }
    };
    void load();
    return () => {
      isCurrent = false;
    };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: each of them asks anew
  useEffect(
    () => (isWanted && isSeen ? start() : undefined),
    [key, isWanted, isSeen, isOnline, changedBySyncAt],
  );

  return { data: held?.data, error: held?.error, isLoading: isWanted && !held };
}
