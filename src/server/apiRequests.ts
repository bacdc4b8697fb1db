import { logger } from '@/shared/logger';
import { type ApiError, errorFromBody, sessionExpired, tooManyRequests } from './apiError';
import { API_TIMEOUT_MS, API_URL } from './apiSettings';
import { fetchWithTimeout } from './fetchWithTimeout';
import { type JsonObject, parseJsonObject } from './jsonObject';
import { readAnswer } from './readAnswer';
import { redactBody, redactPath } from './redaction';
import { appHeaders, deviceHeaders, sessionHeaders } from './requestHeaders';
import { REQUEST, sendWithRetries, UPLOAD } from './sendWithRetries';

export interface RequestOptions {
  /** The request belongs to an export that the user started. */
  exportMode?: boolean;
  /** A refused token leaves the session alone. */
  suppressUnauthorizedHandler?: boolean;
  /** When false, only a missing answer is retried. */
  retryServerErrors?: boolean;
  /** Asked before each retry, so that nothing is sent for a caller that has given up. */
  isCancelled?: () => boolean;
  /** The request is sent once only, and given up after so many milliseconds. */
  onlyAttemptMs?: number;
}

/** By the server's clock: of a change, and of the server's last start before it. */
export interface ChangeTimes {
  changedAt: string;
  startedAt: string;
}

/** "signed_out" was the user, on another device; "deleted" is the whole account. */
export type SessionEnd = 'invalid' | 'signed_out' | 'deleted';
type SessionState = 'valid' | 'unknown' | SessionEnd;

const endings: Record<string, SessionEnd> = {
  ACCOUNT_DELETED: 'deleted',
  SIGNED_OUT: 'signed_out',
};

/** The way to the server. What the server or the network refuses fails as an `ApiError`. */
export class ApiRequests {
  private token: string | null = null;
  /** Rises whenever the token changes to another one. */
  private session = 0;
  private onUnauthorized: (() => void) | null = null;
  private onUpgradeRequired: ((answer: JsonObject) => void) | null = null;
  private onChanged: ((at: ChangeTimes) => void) | null = null;

  constructor(private readonly baseUrl = API_URL) {}

  setToken(token: string | null): void {
    const held = token || null;
    if (held !== this.token) this.session += 1;
    this.token = held;
    logger.info('[ApiClient] Token held:', held !== null);
  }

  getToken(): string | null {
    return this.token;
  }

  getBaseUrl(): string {
    return this.baseUrl;
  }

  /** Called for every refused token. Without a hook the client drops the token itself. */
  setOnUnauthorized(hook: () => void): void {
    this.onUnauthorized = hook;
  }

  /** Called with the server's answer when it no longer serves this version of the app. */
  setOnUpgradeRequired(hook: (answer: JsonObject) => void): void {
    this.onUpgradeRequired = hook;
  }

  /** Called when the server has changed something for this device. */
  setOnChanged(hook: (at: ChangeTimes) => void): void {
    this.onChanged = hook;
  }

  validateUrl(url: string): void {
    if (url.startsWith('https://')) return;
    throw new Error('HTTPS is required for all API requests in production');
  }

  get<T>(path: string, options?: RequestOptions): Promise<T> {
    return this.request(path, 'GET', undefined, 0, options);
  }

  post<T>(path: string, body?: unknown, options?: RequestOptions): Promise<T> {
    return this.request(path, 'POST', toJson(body), 0, options);
  }

  put<T>(path: string, body?: unknown, options?: RequestOptions): Promise<T> {
    return this.request(path, 'PUT', toJson(body), 0, options);
  }

  delete<T>(path: string, body?: unknown, options?: RequestOptions): Promise<T> {
    return this.request(path, 'DELETE', toJson(body), 0, options);
  }

  /** `attempt` is the number of attempts made before. */
  async request<T>(
    path: string,
    method: string,
    body?: string,
    attempt = 0,
    options: RequestOptions = {},
  ): Promise<T> {
    const { session } = this;
    const transfer = {
      ...this.transferTo(path, options),
      kind: REQUEST,
      method,
      body,
      headers: () => ({
        ...sessionHeaders(this.token),
        ...appHeaders(),
        ...deviceHeaders(),
        ...(options.exportMode && { 'X-Export-Mode': 'true' }),
      }),
    };
    const outcome = await sendWithRetries(transfer, attempt);
    const { response } = outcome;
    if (response?.status === 401) {
      const endpoint = redactPath(path);
      logger.error('[ApiClient] 401 Unauthorized received', {
        endpoint,
        hadToken: this.token !== null,
        body: redactBody(outcome.body).slice(0, 200),
        contentType: response.headers.get('Content-Type'),
        date: response.headers.get('Date'),
      });
      if (options.suppressUnauthorizedHandler) {
        logger.warn('[ApiClient] 401 on an opted-out endpoint; not touching the session', endpoint);
      } else {
        this.tokenRefused(session);
      }
      throw sessionExpired();
    }
    if (response?.status === 426) throw this.upgradeRequired(path, outcome.body);
    if (response?.status === 429) throw tooManyRequests(response);
    if (response?.ok) this.noteChange(response.headers);
    return readAnswer(transfer, outcome);
  }

  /** `attempt` as in `request`. */
  async uploadFile<T>(
    path: string,
    form: FormData,
    attempt = 0,
    options: RequestOptions = {},
  ): Promise<T> {
    const { session } = this;
    const transfer = {
      ...this.transferTo(path, options),
      kind: UPLOAD,
      method: 'POST',
      body: form,
      headers: () => sessionHeaders(this.token),
    };
    const outcome = await sendWithRetries(transfer, attempt);
    if (outcome.response?.status === 401) {
      logger.warn('[ApiClient] Unauthorized response on upload');
      this.tokenRefused(session);
      throw sessionExpired();
    }
    return readAnswer(transfer, outcome);
  }

  /** Asks the server whether it still takes the token. Changes nothing, and never fails. */
  async verifySession(): Promise<SessionState> {
    const { session, token } = this;
    if (!token) return 'invalid';
    try {
      const url = `${this.baseUrl}/auth/user`;
      this.validateUrl(url);
      const headers = { ...sessionHeaders(token), ...appHeaders() };
      const { response, body, failure } = await fetchWithTimeout(url, { headers }, API_TIMEOUT_MS);
      if (!response) throw failure;
      if (response.ok) return 'valid';
      if (response.status === 401) {
        logger.warn('[ApiClient] Session verification: token rejected by server');
        // The user may have signed in again meanwhile: then this says nothing about the new token.
        if (session !== this.session) return 'unknown';
        return endings[String(parseJsonObject(body)?.error_code)] ?? 'invalid';
      }
      logger.warn('[ApiClient] Session verification inconclusive, status:', response.status);
    } catch (failure) {
      logger.warn('[ApiClient] Session verification failed (network):', failure);
    }
    return 'unknown';
  }

  private transferTo(path: string, options: RequestOptions) {
    const url = this.baseUrl + path;
    this.validateUrl(url);
    const { session } = this;
    return {
      ...options,
      url,
      // Retries can outlive the sync run and the session that they began in. Sent that late, a batch
      // would arrive under the next user's token, or undo a newer edit.
      isWanted: () => session === this.session && !options.isCancelled?.(),
    };
  }

  private noteChange(headers: Headers): void {
    const changedAt = headers.get('X-Changed-At');
    const startedAt = headers.get('X-Started-At');
    if (changedAt && startedAt) this.onChanged?.({ changedAt, startedAt });
  }

  private upgradeRequired(path: string, body: string): ApiError {
    const answer = parseJsonObject(body);
    if (!answer) logger.warn('[ApiClient] 426 with a non-JSON body');
    logger.warn('[ApiClient] 426 Upgrade Required', redactPath(path), answer?.minimum_version);
    this.onUpgradeRequired?.(answer ?? {});
    return errorFromBody(426, answer, 'A newer app version is required to sync.');
  }

  private tokenRefused(session: number): void {
    // A late answer to an earlier session says nothing about the token held now.
    if (session !== this.session) return;
    if (this.onUnauthorized) this.onUnauthorized();
    else this.setToken(null);
  }
}

function toJson(body: unknown): string | undefined {
  return body == null ? undefined : JSON.stringify(body);
}
