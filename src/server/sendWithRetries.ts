import { network } from '@/platform/network';
import { logger } from '@/shared/logger';
import {
  API_MAX_RETRIES,
  API_RETRY_BASE_DELAY_MS,
  API_RETRY_JITTER_MS,
  API_TIMEOUT_MS,
  UPLOAD_TIMEOUT_MS,
} from './apiSettings';
import { fetchWithTimeout, type Outcome } from './fetchWithTimeout';
import { redactPath } from './redaction';

/** Requests and uploads go the same way, with other limits and other words. */
export const REQUEST = {
  timeoutMs: API_TIMEOUT_MS,
  timedOut: 'Request timed out. Please check your connection and try again.',
  failed: 'Network error. Please check your connection.',
  log: {
    serverError: 'Server error',
    noAnswer: (name: string) => `${name} error`,
    refused: 'Error response:',
    failed: 'Request failed:',
  },
};

export const UPLOAD: typeof REQUEST = {
  timeoutMs: UPLOAD_TIMEOUT_MS,
  timedOut: 'Upload timed out. Please check your connection and try again.',
  failed: 'Upload failed. Please check your connection.',
  log: {
    serverError: 'Upload server error',
    noAnswer: (name) => `Upload ${name} error`,
    refused: 'Upload error:',
    failed: 'Upload failed:',
  },
};

export interface Transfer {
  kind: typeof REQUEST;
  url: string;
  method: string;
  /** Made anew for each attempt. */
  headers: () => Record<string, string>;
  body?: string | FormData;
  /** When false, only a missing answer is retried. */
  retryServerErrors?: boolean;
  /** There is one attempt, which may take so long. */
  onlyAttemptMs?: number;
  /** Asked before each retry; on a no, what the last attempt brought stands. */
  isWanted: () => boolean;
}

export interface FinalOutcome extends Outcome {
  retryCount: number;
}

let isSilent = false;

/** The last attempt got no answer: whoever can do without one shouldn't wait for the next. */
export const isServerSilent = () => isSilent;

/** `attempt` is the number of attempts made before. */
export async function sendWithRetries(transfer: Transfer, attempt: number): Promise<FinalOutcome> {
  const { kind, url, method, headers, body, onlyAttemptMs } = transfer;
  const timeoutMs = onlyAttemptMs ?? kind.timeoutMs;
  const outcome = await fetchWithTimeout(url, { method, headers: headers(), body }, timeoutMs);
  const { response, failure } = outcome;
  isSilent = !response;
  logger.debug('[ApiClient]', method, redactPath(url), response?.status);
  const final = { ...outcome, retryCount: attempt };
  const isRetryable = !response || (response.status >= 500 && transfer.retryServerErrors !== false);
  if (!isRetryable || onlyAttemptMs || attempt >= API_MAX_RETRIES) return final;

  const delay = getRetryDelay(attempt);
  const fault = response
    ? `${kind.log.serverError} ${response.status}`
    : kind.log.noAnswer(failure instanceof Error ? failure.name : 'Unknown');
  logger.warn(`[ApiClient] ${fault}, retrying in ${delay}ms...`);
  await new Promise((resolve) => setTimeout(resolve, delay));
  // Without a network nobody should wait for attempts that can't succeed.
  const isWorthwhile = transfer.isWanted() && (await network.isConnected());
  return isWorthwhile ? sendWithRetries(transfer, attempt + 1) : final;
}

function getRetryDelay(attempt: number): number {
  const jitter = Math.floor(Math.random() * API_RETRY_JITTER_MS);
  return API_RETRY_BASE_DELAY_MS * 2 ** attempt + jitter;
}
