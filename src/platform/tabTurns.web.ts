import { onForegroundChange } from './appForeground';
import { filesAreQuiet } from './files.web';
import { storeIsQuiet, takeStoreOver } from './keyValueStore.web';
import type { TabTurns, TabWork, TakeTurns } from './tabTurns.types';
import { workAlone } from './workAlone';

/** Held from before a tab's first look at the store until after its last write. */
const LOCK = 'kestrova-store';
/** A frozen tab never answers; one that does may have much to write yet. */
const ANSWER_LIMIT_MS = 2000;
const LAST_WRITES_LIMIT_MS = 30_000;
/** Most changes take a blink: nobody need read of them. */
const NOTICE_DELAY_MS = 500;

type Message = { turnedAt: number; hasFocus: boolean } | 'finishing';
type Timer = ReturnType<typeof setTimeout>;

class SharedTurns implements TabTurns {
  private readonly channel = new BroadcastChannel('kestrova-tabs');
  private readonly stopListening: () => void;
  /** The last turn that this tab asked for; aborted when it is over. */
  private turn = new AbortController();
  /** The turn that has the lock, also while it ends. */
  private lockedBy: AbortController | null = null;
  /** When the user last turned to this tab. */
  private turnedAt = 0;
  private stealTimer?: Timer;
  private noticeTimer?: Timer;

  constructor(private readonly work: TabWork) {
    this.turn.abort();
    this.channel.onmessage = ({ data }) => this.hear(data);
    this.stopListening = onForegroundChange((isInForeground) => {
      if (isInForeground) this.turnHere();
      else void this.turnAway();
    });
    window.addEventListener('focus', this.turnHere);
    // A tab that was opened in the background waits until it is looked at.
    if (!document.hidden) this.turnHere();
  }

  readonly turnHere = (): void => {
    this.turnedAt = Date.now();
    const hasFocus = document.hasFocus();
    this.tellOthers({ turnedAt: this.turnedAt, hasFocus });
    if (this.turn.signal.aborted) this.askForLock();
    if (hasFocus && this.lockedBy !== this.turn) this.stealIn(ANSWER_LIMIT_MS);
  };

  end(): void {
    this.stopListening();
    window.removeEventListener('focus', this.turnHere);
    this.channel.close();
    this.endTurn();
    clearTimeout(this.noticeTimer);
  }

  private hear(message: Message): void {
    if (message === 'finishing') {
      if (this.stealTimer) this.stealIn(LAST_WRITES_LIMIT_MS);
      return;
    }
    // The user has come back here since.
    if (message.turnedAt < this.turnedAt) return;
    // A window that only comes into view takes nothing from one that is in view already.
    if (!message.hasFocus && !document.hidden) return;
    if (this.lockedBy) this.tellOthers('finishing');
    this.rest();
  }

  /** The tab is hidden. It works on until another one is used. */
  private async turnAway(): Promise<void> {
    if (this.lockedBy !== this.turn) {
      this.endTurn();
      return;
    }
    const { pending = [] } = await navigator.locks.query();
    if (document.hidden && pending.some(({ name }) => name === LOCK)) this.rest();
  }

  private askForLock({ steal = false } = {}): void {
    const turn = new AbortController();
    this.turn = turn;
    this.reportChange();
    navigator.locks
      .request(LOCK, steal ? { steal } : { signal: turn.signal }, () => this.take(turn))
      .catch((error) => {
        // Withdrawn, or stolen while it ended.
        if (turn.signal.aborted) return;
        if (error.name !== 'AbortError') throw error;
        this.rest();
        // This tab may have been frozen until the user came back to it.
        if (document.hasFocus()) this.turnHere();
      });
  }

  private stealIn(delay: number): void {
    clearTimeout(this.stealTimer);
    this.stealTimer = setTimeout(() => {
      this.endTurn();
      this.askForLock({ steal: true });
    }, delay);
  }

  /** A whole turn of this tab, from the first look at the store to the last write. */
  private async take(turn: AbortController): Promise<void> {
    this.lockedBy = turn;
    this.clearTimers();
    await takeStoreOver();
    const stop = await this.work.start();
    if (!turn.signal.aborted) this.work.report('working');
    await aborted(turn.signal);
    stop();
    await storeIsQuiet();
    await filesAreQuiet();
    if (this.lockedBy === turn) this.lockedBy = null;
  }

  private rest(): void {
    if (this.turn.signal.aborted) return;
    this.endTurn();
    this.reportChange();
  }

  private endTurn(): void {
    this.clearTimers();
    this.turn.abort();
  }

  private reportChange(): void {
    this.work.report('changing');
    clearTimeout(this.noticeTimer);
    this.noticeTimer = setTimeout(() => {
      if (!document.hidden) this.work.report('resting');
    }, NOTICE_DELAY_MS);
  }

  private clearTimers(): void {
    clearTimeout(this.stealTimer);
    clearTimeout(this.noticeTimer);
    this.stealTimer = undefined;
  }

  private tellOthers(message: Message): void {
    this.channel.postMessage(message);
  }
}

function aborted(signal: AbortSignal): Promise<void> {
  return new Promise((resolve) => {
    if (signal.aborted) resolve();
    else signal.addEventListener('abort', () => resolve());
  });
}

/** Old browsers have no locks, nor has plain http on another host: there the app works as one tab. */
export const takeTurns: TakeTurns = (work) =>
  navigator.locks ? new SharedTurns(work) : workAlone(work);
