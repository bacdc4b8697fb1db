import { logger } from '@/shared/logger';

const listeners = new Set<() => void>();

/**
 * For whatever holds something of the user outside of the store and the storage. Called when they sign out,
 * delete their account or make room for somebody else, not when a session expires: they may come back.
 */
export function onUserLeft(listener: () => void): void {
  listeners.add(listener);
}

export function tellUserLeft(): void {
  for (const listener of listeners) {
    try {
      listener();
    } catch (error) {
      logger.warn('[AuthService] Something of the last user may be left:', error);
    }
  }
}
