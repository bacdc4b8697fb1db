import { logger } from '@/shared/logger';

const MOST_LINES = 100;

/** Each step that was taken, for the debug console; the newest first. */
export const debugLogs: string[] = [];

export function debugLog(message: string, data?: unknown): void {
  const values = data === undefined ? [message] : [message, data];
  logger.debug(...values);
  const json = data === undefined ? '' : ` ${JSON.stringify(data)}`;
  debugLogs.unshift(`[${new Date().toLocaleTimeString()}] ${message}${json}`);
  debugLogs.splice(MOST_LINES);
}

export const messageOf = (error: unknown) =>
  error instanceof Error ? error.message : String(error);
