import { createStore } from 'zustand/vanilla';
import { rowsBy } from '@/data/rows';
import type { ShownSession } from '@/data/storage/sessionWrites';
import { storage } from '@/data/storage/storage';
import { useStore } from '@/data/store/useStore';
import { onForegroundChange } from '@/platform/appForeground';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import { TaskChain } from '@/shared/taskChain';
import { resolveSessionEquipmentId } from '../../model/rifles';
import { inOrderShot } from '../../model/sessionOrder';
import type { ShootingSession } from '../../model/shootingSession';
import type { Shot } from '../../model/shot';
import { buildRecorderTargets } from './buildRecorderTargets';
import { mergeTargets } from './mergeTargets';
import { blankTarget, isRecorded, isShotAt, type RecorderTarget } from './recorderTarget';
import {
  areSameShots,
  fieldsOfNewSession,
  isSameSession,
  isShootingSessionSaveNoop,
  shotsToSave,
  tombstone,
} from './sessionRecord';
import { type ShotTimer, stoppedTimer } from './shotTimer';
import { withSession } from './targetEdits';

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

/** The user's changes of a session's own fields; a new object with each edit. */
export type Edit = Partial<ShootingSession>;

/** What was edited in a list that is no longer open, until it is stored. */
interface LeftBehind extends OpenList {
  targets: readonly RecorderTarget[];
  source?: ShownSession;
}

/** Whose targets are open, and where. */
export type OpenList = Pick<BookState, 'athleteId' | 'eventId'>;

/** "At once", and yet after the frame that shows the edit. */
const SOON_MS = 60;
/** After the last of a series of edits; the header need not blink with each shot. */
const CALLED_SAVED_MS = 1000;
const none: ReadonlySet<string> = new Set();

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

  protected sources = new Map<string, ShownSession>();
  private edits = new Map<string, Edit>();
  private leftBehind = new Map<string, LeftBehind>();
  /** Sessions that this list has begun: one that is emptied again goes. */
  private begun = new Set<string>();
  /** Are being deleted. */
  private inDeletion = new Set<string>();
  /** Saves and deletes, one after another, so that none undoes another one. */
  private readonly writes = new TaskChain();
  private saveTimer?: ReturnType<typeof setTimeout>;
  private savedTimer?: ReturnType<typeof setTimeout>;
  private lastEditAt = 0;
  private unsubscribe: (() => void)[] = [];

  protected abstract readonly logTag: string;
  /** Sessions go on under another id. */
  protected abstract followRenewed(ids: ReadonlyMap<string, string>): void;
  /** The list was left open, perhaps overnight. */
  protected comeBack(): void {}
  /** What is shown when nothing else is left. */
  protected abstract emptyTarget(): RecorderTarget;

  /** Begins to follow the store and the app's state. */
  watch(): void {
    this.unsubscribe = [
      useStore.subscribe((state, before) => {
        const isSame =
          state.shots === before.shots && state.shootingSessions === before.shootingSessions;
        if (!isSame) this.followStore();
      }),
      onForegroundChange((isInForeground) => {
        if (isInForeground) this.comeBack();
        else void this.saveImmediately();
      }),
    ];
    this.followStore();
  }

  /** Answers whether all is stored. */
  async close(): Promise<boolean> {
    for (const unsubscribe of this.unsubscribe) unsubscribe();
    this.unsubscribe = [];
    this.dropLoneLaps(none);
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
      await this.writes.run(async () => {
        if (this.storedSession(sessionId)) await storage.deleteShootingSession(sessionId);
        this.sources.delete(sessionId);
        this.edits.delete(sessionId);
        this.begun.delete(sessionId);
        this.dropTargets((target) => target.sessionId === sessionId);
      });
    } catch (error) {
      // Saves have left it out meanwhile.
      this.saveSoon();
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

  protected saveSoon(): void {
    this.lastEditAt = Date.now();
    clearTimeout(this.saveTimer);
    this.saveTimer = setTimeout(() => void this.save(), SOON_MS);
    const isCalledSaved = this.state.getState().saveState === 'saved';
    if (isCalledSaved && this.unsavedSessions().length > 0) {
      this.state.setState({ saveState: 'saving' });
    }
  }

  /** What a save would write now. */
  unsavedSessions(): string[] {
    if (!useStore.getState().user) return [];
    return [...this.edits.keys()].filter(
      (id) => !this.inDeletion.has(id) && (this.leftBehind.has(id) || this.isWorthSaving(id)),
    );
  }

  private isWorthSaving(id: string): boolean {
    const { athleteId } = this.state.getState();
    const isWritten = this.targetsOf(id).some(isRecorded) || Boolean(this.notesOf(id));
    return athleteId !== null && (this.isStored(id) || isWritten);
  }

  /** Until nothing is left to save. Answers whether all is stored. */
  async saveImmediately(): Promise<boolean> {
    clearTimeout(this.saveTimer);
    this.lastEditAt = 0;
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
    this.leftBehind.clear();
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
    return this.writes.run(() => this.write());
  }

  private async write(): Promise<boolean> {
    const unsaved = this.unsavedSessions();
    if (unsaved.length > 0) this.state.setState({ saveState: 'saving' });
    let isStored = true;
    for (const id of unsaved) {
      try {
        await this.writeSession(id);
      } catch (error) {
        // One that can't be stored holds up no other.
        logger.error(`${this.logTag} Auto-save error:`, error);
        isStored = false;
      }
    }
    if (isStored) this.callSaved();
    else this.state.setState({ saveState: 'error' });
    return isStored;
  }

  private callSaved(): void {
    clearTimeout(this.savedTimer);
    const isSaving = this.state.getState().saveState === 'saving';
    // What was tapped meanwhile is saved next.
    if (!isSaving || this.unsavedSessions().length > 0) return;
    // The phone's clock may have been set back since.
    const wait = CALLED_SAVED_MS - Math.abs(Date.now() - this.lastEditAt);
    if (wait <= 0) this.state.setState({ saveState: 'saved' });
    else this.savedTimer = setTimeout(() => this.callSaved(), wait);
  }

  private async writeSession(id: string): Promise<void> {
    const edit = this.edits.get(id);
    if (!edit || this.inDeletion.has(id)) return;
    const stored = this.storedSession(id);
    const list = this.leftBehind.get(id) ?? this.state.getState();
    const targets = list.targets.filter((target) => target.sessionId === id);
    const source = 'source' in list ? list.source : this.sources.get(id);
    // Its only shot was taken back while the sessions before it were written.
    if (!source && !targets.some(isRecorded) && !edit.notes) return;
    const session = source ? this.changed(source, edit) : this.created(id, edit, list, targets);
    if (source && !targets.some(isRecorded) && this.isMissedByNobody(session)) {
      // The list follows the store: its next shot begins another session.
      await storage.deleteShootingSession(id);
      this.begun.delete(id);
      this.forgetEdit(id, edit);
      return;
    }
    if (!rowsBy(useStore.getState().athletes, 'id', session.athlete_id)[0]) {
      throw new Error(`Athlete ${session.athlete_id} is not on this device`);
    }
    const shots = shotsToSave(targets);
    const kept = new Set(shots.map((shot) => shot.id));
    const removed = (source?.shots ?? []).filter((shot) => !kept.has(shot.id));
    const sent = [...shots, ...removed.map((shot) => tombstone(id, shot.id))];
    if (!isShootingSessionSaveNoop(session, sent, stored, useStore.getState().shots)) {
      if (!source) this.begun.add(id);
      await storage.addShootingSession(session, sent, source);
      this.noteStored(id);
    }
    this.forgetEdit(id, edit);
  }

  /** Edits that came meanwhile are saved next. */
  private forgetEdit(id: string, edit: Edit): void {
    if (this.edits.get(id) !== edit) return;
    this.edits.delete(id);
    this.leftBehind.delete(id);
  }

  private isMissedByNobody({ id, notes }: ShootingSession): boolean {
    const links = useStore.getState().diaryEntryShootingSessions;
    return this.begun.has(id) && !notes && rowsBy(links, 'shooting_session_id', id).length === 0;
  }

  private noteStored(id: string): void {
    const shots = rowsBy(useStore.getState().shots, 'shooting_session_id', id);
    const source = { session: this.storedSession(id)!, shots };
    const left = this.leftBehind.get(id);
    if (left) left.source = source;
    else if (this.targetsOf(id).length > 0) this.sources.set(id, source);
  }

  private changed({ session }: ShownSession, edit: Edit): ShootingSession {
    const changed = { ...session, ...edit };
    // The rifle belongs to the athlete.
    const isMoved = changed.athlete_id !== session.athlete_id;
    return {
      ...changed,
      // Another device's change may be on its way into the store: from this the server sees that the
      // edit does not know it, and asks.
      revision: session.revision ?? 0,
      equipment_id: this.rifleFor(isMoved ? { athlete_id: changed.athlete_id } : changed),
      is_dirty: true,
      synced_at: null,
    };
  }

  private created(
    id: string,
    edit: Edit,
    { athleteId, eventId }: OpenList,
    targets: readonly RecorderTarget[],
  ): ShootingSession {
    const session = { id, athlete_id: athleteId!, event_id: eventId };
    const recorded = targets.filter(isRecorded);
    return {
      ...session,
      ...fieldsOfNewSession(recorded.length > 0 ? recorded : targets, new Date()),
      user_id: useStore.getState().user!.id,
      notes: edit.notes ?? null,
      equipment_id: this.rifleFor(session),
      created_at: new Date().toISOString(),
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

  /**
   * Opens another athlete's or event's list at once and gives its targets. The one before it is saved
   * behind it; the sessions that are carried along belong to the new list from now on.
   */
  protected openList(list: OpenList, carried: ReadonlySet<string> = none): RecorderTarget[] {
    this.leaveList(carried);
    const sources = [...carried].flatMap((id): [string, ShownSession][] => {
      const source = this.sources.get(id);
      return source ? [[id, source]] : [];
    });
    this.state.setState(list);
    const { shots } = useStore.getState();
    // The store may not know yet whom those on their way belong to.
    const sessions = this.storedSessions().filter(
      ({ id }) => !carried.has(id) && !this.leftBehind.has(id),
    );
    this.sources = new Map([
      ...sessions.map((session): [string, ShownSession] => [
        session.id,
        { session, shots: rowsBy(shots, 'shooting_session_id', session.id) },
      ]),
      ...sources,
    ]);
    return this.withLeftBehind(this.targetsOfSessions(sessions, shots));
  }

  /** Nothing is stored of laps that no shot took. A session that has nothing else ends with its list. */
  private dropLoneLaps(carried: ReadonlySet<string>): void {
    const { targets } = this.state.getState();
    const shot = new Set(targets.filter(isShotAt).map(({ sessionId }) => sessionId));
    const isLone = ({ sessionId, splits }: RecorderTarget) =>
      Boolean(splits?.length) && !shot.has(sessionId) && !carried.has(sessionId);
    for (const { sessionId } of targets.filter(isLone)) this.note(sessionId);
    this.state.setState({
      targets: targets.map((target) =>
        isLone(target) ? { ...target, splits: undefined, elapsedMs: undefined } : target,
      ),
    });
  }

  private leaveList(carried: ReadonlySet<string>): void {
    this.dropLoneLaps(carried);
    const { athleteId, eventId } = this.state.getState();
    for (const id of this.edits.keys()) {
      if (carried.has(id) || this.leftBehind.has(id)) continue;
      if (this.isWorthSaving(id)) {
        const source = this.sources.get(id);
        this.leftBehind.set(id, { athleteId, eventId, targets: this.targetsOf(id), source });
      } else this.edits.delete(id);
    }
    if (this.leftBehind.size > 0) this.saveSoon();
  }

  /** Whoever comes back before all is stored finds it as it was left. */
  private withLeftBehind(stored: RecorderTarget[]): RecorderTarget[] {
    const { athleteId, eventId } = this.state.getState();
    const back = [...this.leftBehind].filter(
      ([, left]) => left.athleteId === athleteId && left.eventId === eventId,
    );
    for (const [id, { source }] of back) {
      this.leftBehind.delete(id);
      if (source) this.sources.set(id, source);
    }
    const ids = new Set(back.map(([id]) => id));
    return [
      ...stored.filter(({ sessionId }) => !ids.has(sessionId)),
      ...back.flatMap(([, { targets }]) => targets),
    ];
  }

  /** A deleted event leaves its shootings behind, and the list goes on with them. */
  private followEvent(): void {
    const { eventId } = this.state.getState();
    if (eventId === null || rowsBy(useStore.getState().events, 'id', eventId)[0]) return;
    const isLeft = [...this.sources.keys()].some((id) => this.storedSession(id)?.event_id === null);
    if (!isLeft || this.storedSessions().length > 0) return;
    this.state.setState({ eventId: null });
    for (const [id, { session, shots }] of this.sources) {
      this.sources.set(id, { session: { ...session, event_id: null }, shots });
    }
  }

  private followStore(): void {
    this.followEvent();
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
    this.followShots(fresh, gone);
    const { targets } = this.state.getState();
    const renewed = new Map<string, string>();
    for (const id of gone) {
      const newId = generateId();
      this.sources.delete(id);
      const edit = this.edits.get(id);
      if (!edit) continue;
      // Deleted on another device, which the server never takes back: what was edited here goes on.
      renewed.set(id, newId);
      this.edits.delete(id);
      this.edits.set(newId, edit);
    }
    const isStored = (id: string) => this.sources.has(id);
    const next = mergeTargets(targets, this.current, { fresh, gone, renewed, isStored });
    this.show(next.targets, next.currentIndex, { isSameTarget: true });
    if (renewed.size === 0) return;
    this.followRenewed(renewed);
    this.saveSoon();
  }

  /** The server may have put the shots of a deleted session into a new one: the target goes along. */
  private followShots(fresh: Map<string, RecorderTarget[]>, gone: ReadonlySet<string>): void {
    for (const id of gone) {
      const own = new Set(this.targetsOf(id).flatMap(({ shots }) => shots.map((shot) => shot.id)));
      const next = [...fresh].find(([, targets]) =>
        targets.some(({ shots }) => shots.some((shot) => own.has(shot.id))),
      );
      if (!next) continue;
      const [newId] = next;
      this.state.setState(({ targets }) => ({
        targets: targets.map((target) =>
          target.sessionId === id ? withSession(target, newId) : target,
        ),
      }));
      const edit = this.edits.get(id);
      if (!edit) continue;
      // What was tapped since is not in there yet.
      this.edits.delete(id);
      this.edits.set(newId, edit);
      fresh.delete(newId);
      this.saveSoon();
    }
  }
}

function isSameSource(source: ShownSession, now: ShownSession): boolean {
  return (
    (source.session === now.session || isSameSession(source.session, now.session)) &&
    areSameShots(source.shots, now.shots)
  );
}
