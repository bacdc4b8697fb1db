import { logger } from '@/shared/logger';

type DebugLogCallback = (message: string, data?: unknown) => void;

const MOST_LINES = 100;

/** Each step that was taken, for the debug console; the newest first. */
export const debugLogs: string[] = [];

export function addDebugLog(message: string, data?: unknown): void {
  const json = data === undefined ? '' : ` ${JSON.stringify(data)}`;
  debugLogs.unshift(`[${new Date().toLocaleTimeString()}] ${message}${json}`);
  debugLogs.splice(MOST_LINES);
}

let callback: DebugLogCallback | null = null;

/** Who hears all that the panels' service does; one at a time. */
export function setDebugLogCallback(next: DebugLogCallback | null): void {
  callback = next;
}

export function debugLog(message: string, data?: unknown): void {
  const values = data === undefined ? [message] : [message, data];
  logger.debug(...values);
  callback?.(message, data);
}

export const messageOf = (error: unknown) =>
  error instanceof Error ? error.message : String(error);
