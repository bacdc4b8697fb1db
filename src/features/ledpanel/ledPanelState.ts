import { logger } from '@/shared/logger';
import type { PanelProtocol } from './model/ledPanelDevice';

export type LedPanelOwner = 'shooting' | 'training' | 'clock' | 'countdown' | 'text';
type Listener = (owner: LedPanelOwner | null) => void;

/** The recorder's target takes the panel from anybody else, and nobody takes it from the recorder. */
const priorityOf = (owner: LedPanelOwner) => (owner === 'shooting' ? 2 : 1);

let owner: LedPanelOwner | null = null;
const listeners = new Set<Listener>();

const log = (...values: unknown[]) => logger.debug('[LedPanelState]', ...values);

function change(next: LedPanelOwner | null): void {
  owner = next;
  for (const listener of [...listeners]) {
    try {
      listener(owner);
    } catch (error) {
      logger.error('[LedPanelState] Owner change listener failed:', error);
    }
  }
}

/** Which tool draws on the one panel. */
export const ledPanelState = {
  getOwner: () => owner,
  isOwner: (asked: LedPanelOwner) => owner === asked,
  isAvailable: () => owner === null,

  setOwner: (next: LedPanelOwner | null): void => {
    log('Setting owner:', { from: owner, to: next });
    change(next);
  },

  clearOwner: (): void => {
    log('Clearing owner:', { was: owner });
    change(null);
  },

  /** Before each frame: another tool may have taken the panel since. */
  tryClaimOwnership: (asked: LedPanelOwner | null): boolean => {
    if (asked === null) return false;
    const isFree = owner === null || owner === asked;
    if (!isFree && priorityOf(asked) <= priorityOf(owner!)) {
      log('Failed to claim ownership:', { requested: asked, currentOwner: owner });
      return false;
    }
    if (isFree) log('Claimed ownership:', { owner: asked });
    else log('Preempting ownership:', { preempted: owner, newOwner: asked });
    change(asked);
    return true;
  },

  /** Only from whoever has it. */
  releaseOwnership: (asked: LedPanelOwner): void => {
    if (owner !== asked) return;
    log('Released ownership:', { owner });
    change(null);
  },

  subscribeOwnerChange: (listener: Listener): (() => void) => {
    listeners.add(listener);
    return () => listeners.delete(listener);
  },
};

/** The least time between the beginnings of two pictures, in ms. */
export const panelRefreshMs = (protocol: PanelProtocol) => (protocol === 'iledcolor' ? 400 : 0);
export const isSlowPanel = (protocol: PanelProtocol) => panelRefreshMs(protocol) > 0;
