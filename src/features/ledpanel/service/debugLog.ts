import { logger } from '@/app/shared/logger';

type DebugLogCallback = (message: string, data?: unknown) => void;

let callback: DebugLogCallback | null = null;

/** The debug console, which shows each step that the service takes. */
export const setDebugLogCallback = (next: DebugLogCallback | null) => {
  callback = next;
};

export function debugLog(message: string, data?: unknown): void {
  if (data === undefined) logger.debug(message);
  else logger.debug(message, data);
  callback?.(message, data);
}

export const messageOf = (error: unknown) =>
  error instanceof Error ? error.message : String(error);
