import { logger } from '@/shared/logger';
import { type ApiError, errorFromBody, INVALID_RESPONSE } from './apiError';
import { TimeoutError } from './fetchWithTimeout';
import { redactBody, redactPath } from './redaction';
import { type FinalOutcome, REQUEST, type Transfer } from './sendWithRetries';

/** The JSON value of a successful answer; throws an `ApiError` for anything else. */
export function readAnswer<T>(transfer: Transfer, outcome: FinalOutcome): T {
  const { kind } = transfer;
  const { response, body, failure } = outcome;
  if (!response) throw connectionError(transfer, outcome, failure);
  const { status } = response;
  if (status === 204) return { data: null } as T;

  const contentType = response.headers.get('Content-Type');
  if (!contentType?.includes('application/json')) {
    logger.error('[ApiClient] Non-JSON response:', status, contentType);
    // That much is clear from a proxy's page, too: less at once gets through.
    const isTooLong = status === 413;
    throw { message: INVALID_RESPONSE, ...(isTooLong && { status }) } satisfies ApiError;
  }
  let json: unknown;
  try {
    if (failure) throw failure;
    json = JSON.parse(body);
  } catch (error) {
    throw connectionError(transfer, outcome, error);
  }
  if (response.ok) return json as T;

  // Callers ask for records that may be gone; that is no fault.
  if (status !== 404 || kind !== REQUEST) {
    logger.error(`[ApiClient] ${kind.log.refused}`, status, redactBody(body));
  }
  throw errorFromBody(status, json, INVALID_RESPONSE);
}

function connectionError(
  { kind, url, method }: Transfer,
  { retryCount }: FinalOutcome,
  cause: unknown,
): ApiError {
  const { name, message } = cause instanceof Error ? cause : new Error(String(cause));
  logger.error(`[ApiClient] ${kind.log.failed}`, {
    name,
    message: redactPath(message),
    url: redactPath(url),
    method,
    retryCount,
  });
  return { message: cause instanceof TimeoutError ? kind.timedOut : kind.failed };
}
