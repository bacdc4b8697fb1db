import { createStore } from 'zustand/vanilla';
import { generateId } from '@/app/shared/ids';
import { logger } from '@/app/shared/logger';
import { rowsBy } from '@/data/rows';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { onForegroundChange } from '@/platform/appForeground';
import { resolveSessionEquipmentId } from '../../model/rifles';
import type { ShootingSession } from '../../model/shootingSession';
import type { Shot } from '../../model/shot';
import { buildRecorderTargets } from './buildRecorderTargets';
import { mergeTargets } from './mergeTargets';
import { blankTarget, isRecorded, type RecorderTarget } from './recorderTarget';
import {
  areSameShots,
  fieldsOfNewSession,
  isSameSession,
  isShootingSessionSaveNoop,
  shotsToSave,
  tombstone,
} from './sessionRecord';
import { type ShotTimer, stoppedTimer } from './shotTimer';

export type SaveState = 'idle' | 'saving' | 'saved' | 'error';

export interface BookState {
  athleteId: string | null;
  eventId: string | null;
  /** Never empty. */
  targets: readonly RecorderTarget[];
  currentTargetIndex: number;
  /** Always times the current target. */
  timer: ShotTimer;
  saveState: SaveState;
}

/** A stored session as the open targets know it. */
interface Source {
  session: ShootingSession;
  shots: readonly Shot[];
}

/** The user's changes of a session's own fields; a new object with each edit. */
export type Edit = Partial<ShootingSession>;

/** From the last of a series of edits to their save. */
const AUTO_SAVE_MS = 1500;
/** "At once", and yet after the frame that shows the edit. */
const SOON_MS = 60;

/**
 * The open targets of one athlete, within an event or outside any, on their way to the storage and
 * back.
 *
 * Only sessions that were edited here are saved, and only in what was edited. The others follow the
 * store, into which the synchronisation may bring another device's changes at any time.
 */
export abstract class StoredTargets {
  readonly state = createStore<BookState>(() => ({
    athleteId: null,
    eventId: null,
    targets: [blankTarget(generateId())],
    currentTargetIndex: 0,
    timer: stoppedTimer,
    saveState: 'idle',
  }));

  protected sources = new Map<string, Source>();
  private edits = new Map<string, Edit>();
  /** Are being deleted. */
  private inDeletion = new Set<string>();
  /** One save after another. */
  private lastSave: Promise<boolean> = Promise.resolve(true);
  private saveTimer?: ReturnType<typeof setTimeout>;
  private unsubscribe: (() => void)[] = [];

  protected abstract readonly logTag: string;
  /** What is shown when nothing else is left. */
  protected abstract emptyTarget(): RecorderTarget;
  /** Another id takes the place of a session that was deleted. */
  protected sessionGone(_id: string, _newId: string): void {}

  /** Begins to follow the store and the app's state. */
  watch(): void {
    this.unsubscribe = [
      useStore.subscribe((state, before) => {
        const isSame =
          state.shots === before.shots && state.shootingSessions === before.shootingSessions;
        if (!isSame) this.followStore();
      }),
      onForegroundChange((isInForeground) => {
        if (!isInForeground) void this.saveImmediately();
      }),
    ];
    this.followStore();
  }

  /** Answers whether all is stored. */
  close(): Promise<boolean> {
    for (const unsubscribe of this.unsubscribe) unsubscribe();
    this.unsubscribe = [];
    return this.saveImmediately();
  }

  get current(): RecorderTarget {
    const { targets, currentTargetIndex } = this.state.getState();
    return targets[currentTargetIndex]!;
  }

  // The list

  isStored(sessionId: string): boolean {
    return this.sources.has(sessionId);
  }

  /** Fails when the storage does; the session is still there then. */
  async deleteSession(sessionId: string): Promise<void> {
    this.inDeletion.add(sessionId);
    try {
      await this.betweenSaves(async () => {
        if (this.storedSession(sessionId)) await storage.deleteShootingSession(sessionId);
        this.sources.delete(sessionId);
        this.edits.delete(sessionId);
        this.sessionGone(sessionId, generateId());
        this.dropTargets((target) => target.sessionId === sessionId);
      });
    } catch (error) {
      // Saves have left it out meanwhile.
      this.saveLater();
      throw error;
    } finally {
      this.inDeletion.delete(sessionId);
    }
  }

  protected targetsOf(sessionId: string): RecorderTarget[] {
    return this.state.getState().targets.filter((target) => target.sessionId === sessionId);
  }

  /** The current target stays current, or its neighbour before it becomes so. */
  protected dropTargets(isDropped: (target: RecorderTarget) => boolean): void {
    const { targets, currentTargetIndex } = this.state.getState();
    const left = targets.filter((target) => !isDropped(target));
    const before = targets.slice(0, currentTargetIndex).filter((target) => !isDropped(target));
    const isCurrentGone = isDropped(this.current);
    const index = Math.max(0, before.length - (isCurrentGone ? 1 : 0));
    this.show(left, index, { isSameTarget: !isCurrentGone });
  }

  protected show(
    targets: readonly RecorderTarget[],
    index: number,
    { isSameTarget: keepsTimer }: { isSameTarget: boolean },
  ): void {
    const shown = targets.length > 0 ? targets : [this.emptyTarget()];
    this.state.setState({
      targets: shown,
      currentTargetIndex: Math.min(Math.max(index, 0), shown.length - 1),
      ...(!keepsTimer && { timer: stoppedTimer }),
    });
  }

  protected note(sessionId: string, fields: Edit = {}): void {
    this.edits.set(sessionId, { ...this.edits.get(sessionId), ...fields });
  }

  notesOf(sessionId: string): string {
    const edited = this.edits.get(sessionId);
    const notes = edited && 'notes' in edited ? edited.notes : this.storedSession(sessionId)?.notes;
    return notes ?? '';
  }

  protected storedSession(sessionId: string): ShootingSession | undefined {
    return rowsBy(useStore.getState().shootingSessions, 'id', sessionId)[0];
  }

  // Saving

  protected saveLater(delay = AUTO_SAVE_MS): void {
    clearTimeout(this.saveTimer);
    this.saveTimer = setTimeout(() => void this.save(), delay);
    const isCalledSaved = this.state.getState().saveState === 'saved';
    if (isCalledSaved && this.unsavedSessions().length > 0) {
      this.state.setState({ saveState: 'saving' });
    }
  }

  protected saveSoon(): void {
    this.saveLater(SOON_MS);
  }

  /** What a save would write now. */
  unsavedSessions(): string[] {
    const { athleteId, targets } = this.state.getState();
    if (!athleteId || !useStore.getState().user) return [];
    return [...this.edits.keys()].filter(
      (id) =>
        !this.inDeletion.has(id) &&
        (this.isStored(id) ||
          targets.some((target) => target.sessionId === id && isRecorded(target))),
    );
  }

  /** Until nothing is left to save. Answers whether all is stored. */
  async saveImmediately(): Promise<boolean> {
    clearTimeout(this.saveTimer);
    do {
      if (!(await this.save())) return false;
    } while (this.unsavedSessions().length > 0);
    return true;
  }

  /** The user has given up what could not be saved: the list shows again what is stored. */
  discardEdits(): void {
    clearTimeout(this.saveTimer);
    const givenUp = new Set(this.edits.keys());
    this.edits.clear();
    const { targets } = this.state.getState();
    this.state.setState({
      saveState: 'idle',
      targets: targets.map((target) => {
        const { sessionId, targetNumber } = target;
        return givenUp.has(sessionId) && !this.storedSession(sessionId)
          ? { ...blankTarget(sessionId, target), targetNumber }
          : target;
      }),
    });
    for (const id of givenUp) this.sources.delete(id);
    this.followStore();
  }

  private save(): Promise<boolean> {
    this.lastSave = this.lastSave.then(() => this.write());
    return this.lastSave;
  }

  private async write(): Promise<boolean> {
    const unsaved = this.unsavedSessions();
    if (unsaved.length === 0) {
      // The last edit took back what there was to save.
      if (this.state.getState().saveState === 'saving') this.state.setState({ saveState: 'saved' });
      return true;
    }
    const { athleteId } = this.state.getState();
    this.state.setState({ saveState: 'saving' });
    try {
      if (!rowsBy(useStore.getState().athletes, 'id', athleteId)[0]) {
        throw new Error(`Athlete ${athleteId} is not on this device`);
      }
      for (const id of unsaved) await this.writeSession(id);
    } catch (error) {
      logger.error(`${this.logTag} Auto-save error:`, error);
      this.state.setState({ saveState: 'error' });
      return false;
    }
    // What was tapped meanwhile is not.
    const isAllSaved = this.unsavedSessions().length === 0;
    this.state.setState({ saveState: isAllSaved ? 'saved' : 'saving' });
    return true;
  }

  /** Runs between two saves, so that neither undoes the other. */
  protected async betweenSaves(change: () => Promise<void>): Promise<void> {
    const changed = this.lastSave.then(change);
    this.lastSave = changed.then(
      () => true,
      () => false,
    );
    await changed;
  }

  private async writeSession(id: string): Promise<void> {
    const edit = this.edits.get(id);
    if (!edit || this.inDeletion.has(id)) return;
    const { shots: allShots } = useStore.getState();
    const stored = this.storedSession(id);
    const storedShots = rowsBy(allShots, 'shooting_session_id', id);
    const source = this.sources.get(id);
    // Its only shot was taken back while the sessions before it were written.
    if (!source && !this.targetsOf(id).some(isRecorded)) return;
    const session = source ? this.changed(source, edit) : this.created(id, edit);
    const shots = shotsToSave(this.targetsOf(id));
    const kept = new Set(shots.map((shot) => shot.id));
    const removed = (source?.shots ?? []).filter((shot) => !kept.has(shot.id));
    const sent = [...shots, ...removed.map((shot) => tombstone(id, shot.id))];
    if (!isShootingSessionSaveNoop(session, sent, stored, storedShots)) {
      await storage.addShootingSession(session, sent);
      this.noteStored(id);
    }
    // Edits that came meanwhile are saved next.
    if (this.edits.get(id) === edit) this.edits.delete(id);
  }

  private noteStored(id: string): void {
    const shots = rowsBy(useStore.getState().shots, 'shooting_session_id', id);
    this.sources.set(id, { session: this.storedSession(id)!, shots });
  }

  private changed({ session }: Source, edit: Edit): ShootingSession {
    return {
      ...session,
      ...edit,
      // Another device's change may be on its way into the store: from this the server sees that the
      // edit does not know it, and asks.
      revision: session.revision ?? 0,
      equipment_id: this.rifleFor(session),
      is_dirty: true,
      synced_at: null,
    };
  }

  private created(id: string, edit: Edit): ShootingSession {
    const { athleteId, eventId } = this.state.getState();
    const session = { id, athlete_id: athleteId!, event_id: eventId };
    return {
      ...session,
      ...fieldsOfNewSession(this.targetsOf(id).filter(isRecorded), new Date()),
      user_id: useStore.getState().user!.id,
      notes: edit.notes ?? null,
      equipment_id: this.rifleFor(session),
      is_dirty: true,
      synced_at: null,
    };
  }

  protected rifleFor(session: Pick<ShootingSession, 'athlete_id' | 'equipment_id'>): string | null {
    const { equipment, athleteEquipment } = useStore.getState();
    return resolveSessionEquipmentId(
      session.equipment_id,
      session.athlete_id,
      equipment,
      athleteEquipment,
    );
  }

  // Following the store

  /** The sessions that belong on the screen, in the order in which they were shot. */
  protected storedSessions(): ShootingSession[] {
    const { athleteId, eventId } = this.state.getState();
    const event = eventId === null ? '' : String(eventId);
    return rowsBy(useStore.getState().shootingSessions, 'athlete_id', athleteId)
      .filter((session) => !session.deleted_at && String(session.event_id ?? '') === event)
      .sort(inOrderShot);
  }

  protected targetsOfSessions(
    sessions: readonly ShootingSession[],
    shots: readonly Shot[],
  ): RecorderTarget[] {
    return buildRecorderTargets(sessions, shots);
  }

  /** Reads all targets anew, for another athlete or event. */
  protected readTargets(): RecorderTarget[] {
    const { shots } = useStore.getState();
    const sessions = this.storedSessions();
    this.edits.clear();
    this.sources = new Map(
      sessions.map((session) => [
        session.id,
        { session, shots: rowsBy(shots, 'shooting_session_id', session.id) },
      ]),
    );
    return this.targetsOfSessions(sessions, shots);
  }

  private followStore(): void {
    const { shots, shootingSessions } = useStore.getState();
    const sessions = new Map(this.storedSessions().map((session) => [session.id, session]));
    const fresh = new Map<string, RecorderTarget[]>();
    for (const [id, session] of sessions) {
      const source = this.sources.get(id);
      const now = { session, shots: rowsBy(shots, 'shooting_session_id', id) };
      if (source && isSameSource(source, now)) {
        this.sources.set(id, now);
      } else if (!this.edits.has(id) && !this.inDeletion.has(id)) {
        this.sources.set(id, now);
        fresh.set(id, this.targetsOfSessions([session], shots));
      }
    }
    const gone = new Set<string>();
    for (const id of this.sources.keys()) {
      if (sessions.has(id) || this.inDeletion.has(id)) continue;
      // Moved to another athlete elsewhere while it is edited here: the server will ask.
      if (this.edits.has(id) && rowsBy(shootingSessions, 'id', id)[0]) continue;
      gone.add(id);
    }
    if (fresh.size > 0 || gone.size > 0) this.takeOver(fresh, gone);
  }

  private takeOver(fresh: Map<string, RecorderTarget[]>, gone: ReadonlySet<string>): void {
    const { targets, currentTargetIndex } = this.state.getState();
    const renewed = new Map<string, string>();
    for (const id of gone) {
      const newId = generateId();
      this.sources.delete(id);
      this.sessionGone(id, newId);
      const edit = this.edits.get(id);
      if (!edit) continue;
      // Deleted on another device, which the server never takes back: what was edited here goes on.
      renewed.set(id, newId);
      this.edits.delete(id);
      this.edits.set(newId, edit);
    }
    const isStored = (id: string) => this.sources.has(id);
    const next = mergeTargets(targets, this.current, { fresh, gone, renewed, isStored });
    this.show(next.targets, next.currentIndex ?? currentTargetIndex, {
      isSameTarget: next.currentIndex !== null,
    });
    if (renewed.size > 0) this.saveLater();
  }
}

function isSameSource(source: Source, now: Source): boolean {
  return (
    (source.session === now.session || isSameSession(source.session, now.session)) &&
    areSameShots(source.shots, now.shots)
  );
}

function inOrderShot(one: ShootingSession, other: ShootingSession): number {
  const when = ({ session_date, session_time }: ShootingSession) =>
    `${session_date ?? ''} ${session_time ?? ''}`;
  const [first, second] = [when(one), when(other)];
  return first < second ? -1 : first > second ? 1 : 0;
}
