import { logger } from '@/shared/logger';
import { isJsonObject } from './jsonObject';

/**
 * How a call of the API client fails: a plain record, which callers tell from an unexpected fault by
 * its not being an `Error`. It carries every member of the server's JSON error body.
 */
export interface ApiError {
  /** A sentence for the user. */
  message: string;
  /** Missing when there was no answer, or none that could be read. */
  status?: number;
  /** Seconds; with status 429. */
  retryAfter?: number;
  /** Messages by the name of the refused field. */
  errors?: Record<string, string[]>;
  error_code?: string;
  code?: string;
  two_factor_required?: boolean;
  two_factor_token?: string;
  parental_consent_required?: boolean;
  /** Where a minor's account waits for an answer from. */
  parent_email?: string;
  /** The mail to the parent did not leave, or its link has expired. */
  is_parent_mail_missing?: boolean;
  /** The account was open until the parent closed it, as the message says. */
  is_consent_withdrawn?: boolean;
  can_resend?: boolean;
  minimum_version?: string;
  update_url?: string;
  apk_url?: string;
  [member: string]: unknown;
}

/** The client's own words where the server had none; no user reads them. */
export const INVALID_RESPONSE = 'Server returned an invalid response. Please try again.';

export function isApiError(value: unknown): value is ApiError {
  if (value === null || typeof value !== 'object' || value instanceof Error) return false;
  return typeof (value as ApiError).message === 'string';
}

/** The reader has no right to it, or no longer. */
export const isRefusal = ({ status }: ApiError): boolean => status === 403 || status === 404;

/** The status stands whatever the body holds: without it a refusal would pass for a dead network. */
export function errorFromBody(status: number, body: unknown, defaultMessage: string): ApiError {
  const members = isJsonObject(body) ? body : {};
  const { message } = members;
  return {
    ...members,
    message: typeof message === 'string' && message ? message : defaultMessage,
    status,
  };
}

export function sessionExpired(): ApiError {
  return { message: 'Session expired. Please log in again.', status: 401 };
}

export function tooManyRequests(response: Response): ApiError {
  const seconds = /^\d+/.exec(response.headers.get('Retry-After') ?? '');
  const retryAfter = seconds ? Number(seconds[0]) : 60;
  logger.warn('[ApiClient] Rate limited, retry after:', retryAfter, 'seconds');
  const message = `Too many requests. Please wait ${retryAfter} seconds before trying again.`;
  return { message, status: 429, retryAfter };
}

/** What failed on the device tells of itself; the server's refusals are no `Error`. */
export function deviceMessageOf(failure: unknown, otherwise: string): string {
  return (failure instanceof Error && failure.message) || otherwise;
}
