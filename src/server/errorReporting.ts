import { getStringByteSize } from '@/data/storage/byteSize';
import { useStore } from '@/data/store/useStore';
import { describeDevice } from '@/platform/deviceInfo';
import { keyValueStore } from '@/platform/keyValueStore';
import { APP_VERSION } from '@/shared/config';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import { apiClient } from './apiClient';
import { isApiError } from './apiError';

type Severity = 'critical' | 'error' | 'warning' | 'info';

interface ErrorContext {
  screen?: string;
  action?: string;
  component?: string;
  userId?: string;
  extra?: Record<string, unknown>;
}

interface ErrorReport {
  error_type: string;
  message: string;
  stack_trace?: string;
  context?: Record<string, string>;
  device_info?: Record<string, string>;
  severity: Severity;
  timestamp: string;
}

interface Failure {
  error: Error;
  context?: ErrorContext;
  componentStack?: string;
  isFatal?: boolean;
  severity?: Severity;
}

// Not one of the storage service's keys: what happened before a sign-out is reported after it.
const QUEUE_KEY = '@error_report_queue';
const MAX_QUEUED = 50;
const MAX_CONTEXT_LENGTH = 1000;
/** Reports come from anybody, so the server takes no large requests of them. */
const MAX_BATCH_BYTES = 200_000;

/** Tells the server of crashes, at the latest when it can be reached again. Never fails its caller. */
export class ErrorReportingService {
  private deviceInfo?: Record<string, string>;
  private isSendingQueue = false;
  /** The queue is read, changed and written by one at a time. */
  private readonly queueChanges = new TaskChain();
  private readonly uncaught = new Set<string>();

  async initialize(): Promise<void> {
    if (this.deviceInfo) return;
    const known = { platform: 'android', os_version: 'unknown', app_version: APP_VERSION };
    try {
      this.deviceInfo = { ...known, ...describeDevice() };
    } catch (error) {
      logger.warn('[ErrorReporting] Failed to get device info:', error);
      this.deviceInfo = known;
    }
    await this.processQueue();
  }

  /** A screen that could not be drawn. */
  reportComponentError(error: Error, componentStack: string, screen?: string): Promise<void> {
    const [, component = 'Unknown'] = /^\s*(?:in|at) (\w+)/.exec(componentStack) ?? [];
    return this.reportError({
      error,
      componentStack,
      isFatal: true,
      context: { screen, action: 'component_crash', component, userId: signedInUserId() },
    });
  }

  reportHandledError(error: Error, context: ErrorContext = {}): Promise<void> {
    return this.reportError({
      error,
      context: { ...context, userId: signedInUserId() },
      severity: context.extra?.severity as Severity | undefined,
    });
  }

  /** Once each: a timer may fail at every tick. */
  async reportUncaughtError(error: Error): Promise<void> {
    if (this.uncaught.has(error.message)) return;
    this.uncaught.add(error.message);
    await this.reportHandledError(error, { action: 'uncaught' });
  }

  async reportError(failure: Failure): Promise<void> {
    const { error, context, componentStack, isFatal = false, severity = 'error' } = failure;
    const report: ErrorReport = {
      error_type: (error.name || 'Error').slice(0, 100),
      message: (error.message || 'Unknown error').slice(0, 5000),
      stack_trace: (componentStack || error.stack || '').slice(0, 60_000) || undefined,
      context: contextOf(context),
      device_info: this.deviceInfo,
      severity: isFatal ? 'critical' : severity,
      timestamp: new Date().toISOString(),
    };
    logger.error('[ErrorReporting] Error reported:', report.message, report.context);
    try {
      await apiClient.post('/errors', report);
    } catch (refusal) {
      if (isWorthRetrying(refusal)) await this.queue(report);
      else logger.error('[ErrorReporting] Backend refused the report outright:', refusal);
      return;
    }
    void this.processQueue();
  }

  /** All that waits, in a few requests. */
  async processQueue(): Promise<void> {
    if (this.isSendingQueue) return;
    this.isSendingQueue = true;
    try {
      for (const reports of batchesOf(await this.queueChanges.run(readQueue))) {
        try {
          await apiClient.post('/errors/batch', { errors: reports });
        } catch (refusal) {
          if (isWorthRetrying(refusal)) return;
          logger.error('[ErrorReporting] Backend refused the queued batch outright:', refusal);
        }
        // Others may have been queued meanwhile, and have pushed out the oldest.
        const sent = new Set(reports.map((report) => JSON.stringify(report)));
        await this.changeQueue((queue) =>
          queue.filter((report) => !sent.has(JSON.stringify(report))),
        );
      }
    } catch (error) {
      logger.warn('[ErrorReporting] Failed to process queue:', error);
    } finally {
      this.isSendingQueue = false;
    }
  }

  private async queue(report: ErrorReport): Promise<void> {
    try {
      await this.changeQueue((queue) => [...queue, report].slice(-MAX_QUEUED));
    } catch (error) {
      logger.warn('[ErrorReporting] Failed to queue error:', error);
    }
  }

  private changeQueue(change: (queue: ErrorReport[]) => ErrorReport[]): Promise<void> {
    return this.queueChanges.run(async () =>
      keyValueStore.setItem(QUEUE_KEY, JSON.stringify(change(await readQueue()))),
    );
  }
}

export const errorReporting = new ErrorReportingService();

function signedInUserId(): string | undefined {
  const { user } = useStore.getState();
  return user ? String(user.id) : undefined;
}

/** A damaged list is given up, so that the reports to come are not lost as well. */
async function readQueue(): Promise<ErrorReport[]> {
  const text = await keyValueStore.getItem(QUEUE_KEY);
  if (!text) return [];
  try {
    const queue = JSON.parse(text);
    return Array.isArray(queue) ? queue : [];
  } catch {
    return [];
  }
}

function batchesOf(reports: readonly ErrorReport[]): ErrorReport[][] {
  const batches: ErrorReport[][] = [];
  let bytes = Number.POSITIVE_INFINITY;
  for (const report of reports) {
    const size = getStringByteSize(JSON.stringify(report));
    bytes += size;
    if (bytes <= MAX_BATCH_BYTES) batches.at(-1)!.push(report);
    else {
      batches.push([report]);
      bytes = size;
    }
  }
  return batches;
}

function isWorthRetrying(error: unknown): boolean {
  const status = isApiError(error) ? error.status : undefined;
  if (status === undefined || status < 400 || status >= 500) return true;
  return [401, 403, 408, 429].includes(status);
}

function contextOf(context: ErrorContext = {}): Record<string, string> | undefined {
  const { screen, action, component, userId, extra } = context;
  const members = Object.entries({
    screen: screen || null,
    action: action || null,
    component: component || null,
    userId: userId || null,
    ...extra,
  }).flatMap(([name, value]) =>
    value === null || value === undefined ? [] : [[name, textOf(value)]],
  );
  return members.length > 0 ? Object.fromEntries(members) : undefined;
}

function textOf(value: unknown): string {
  const text = typeof value === 'object' ? JSON.stringify(value) : String(value);
  return text.slice(0, MAX_CONTEXT_LENGTH);
}
