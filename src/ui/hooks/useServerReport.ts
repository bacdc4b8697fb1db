import { useEffect, useEffectEvent, useState } from 'react';
import { logger } from '@/app/shared/logger';
import { type ApiError, isApiError } from '@/server/apiError';

interface Request<Data> {
  /** What the answer depends on; another key makes an answer worthless. */
  key: string;
  /** An answer that was wanted once is held until the key changes. */
  isWanted?: boolean;
  ask: () => Promise<{ data: Data | null } | null | undefined>;
  onAnswer?: (data: Data | null) => void;
  onFailure?: (error: ApiError) => void;
  /** Of a failure, which is not logged without it. */
  logText?: string;
}

interface Answer<Data> {
  key: string;
  data?: Data | null;
  error?: ApiError;
}

/** What the server has computed for a card. Only the latest request is heard. */
export function useServerReport<Data>(request: Request<Data>) {
  const { key, isWanted = true } = request;
  const [answer, setAnswer] = useState<Answer<Data>>();
  const held = answer?.key === key ? answer : undefined;
  const isMissing = isWanted && held?.data === undefined;

  const start = useEffectEvent(() => {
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
        const error = isApiError(failure) ? failure : { message: String(failure) };
        setAnswer({ key, error });
        request.onFailure?.(error);
      }
    };
    setAnswer(undefined);
    void load();
    return () => {
      isCurrent = false;
    };
  });
  // biome-ignore lint/correctness/useExhaustiveDependencies: another key is another request
  useEffect(() => (isMissing ? start() : undefined), [key, isMissing]);

  return { data: held?.data, error: held?.error, isLoading: isMissing && !held?.error };
}
