import { http } from '@/platform/http';

/** What became of one request. */
export interface Outcome {
  /** Missing when no answer arrived. */
  response?: Response;
  /** Empty when it broke off. */
  body: string;
  /** What ended the request before it was through. */
  failure?: unknown;
}

export class TimeoutError extends Error {
  override name = 'TimeoutError';
}

/** Never fails. The time-out covers the body too: `fetch` is content with an answer's head. */
export async function fetchWithTimeout(
  url: string,
  request: RequestInit,
  timeoutMs: number,
): Promise<Outcome> {
  const outcome: Outcome = { body: '' };
  const transfer = new AbortController();
  let timer: ReturnType<typeof setTimeout> | undefined;
  const timeout = new Promise<never>((_, reject) => {
    timer = setTimeout(() => {
      reject(new TimeoutError(`No answer within ${timeoutMs} ms`));
      transfer.abort();
    }, timeoutMs);
  });
  const receive = async () => {
    outcome.response = await http.send(url, { ...request, signal: transfer.signal });
    outcome.body = await outcome.response.text();
  };
  try {
    await Promise.race([receive(), timeout]);
    return outcome;
  } catch (failure) {
    // A copy, because a cancelled transfer may still write into the first.
    return { ...outcome, failure };
  } finally {
    clearTimeout(timer);
  }
}
