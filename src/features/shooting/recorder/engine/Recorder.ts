import { createStore } from 'zustand/vanilla';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { isPastEvent } from '@/features/events/model/eventDates';
import type { ZeroingPlace } from '@/features/events/model/zeroingBoard';
import { syncManager } from '@/server/syncManager';
import { toDateString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import { logger } from '@/shared/logger';
import type { RecorderRoute } from '@/shared/routes';
import type { ShootingSession } from '../../model/shootingSession';
import { hasMeasuredSplit, pairSplitsToShots } from '../../model/timerLaps';
import {
  defaultDisplaySettings,
  keepOpenEvent,
  loadDisplaySettings,
  loadOpenEvent,
  loadShootingSettings,
  type ShootingDisplaySettings,
  type SwitchBehavior,
  saveDisplaySettings,
  saveShootingSettings,
} from '../displaySettings';
import { canDeleteShootingSession, canRecordForAthlete, offeredEvents } from '../recordingRights';
import { emptyTargetOf } from './buildRecorderTargets';
import {
  blankTarget,
  isOfToday,
  isRecorded,
  type RecorderTarget,
  type TargetKey,
} from './recorderTarget';
import type { OpenList } from './StoredTargets';
import { TargetBook } from './TargetBook';
import { keepUnassignedTargets, loadUnassignedTargets } from './unassignedTargets';

interface RecorderOptions {
  settings: ShootingDisplaySettings;
  /** The range lane, 1..30. */
  shootingPosition: number;
  /** Shown beside the current target's shots, in the order of their choice. */
  compared: readonly TargetKey[];
  zeroingPlace: ZeroingPlace | null;
  areLanesCollapsed: boolean;
  /** Zeroing boards of which only the name is shown. */
  foldedLanes: ReadonlySet<string>;
  isSyncing: boolean;
}

/** Where an athlete's recording was left. */
interface Place extends TargetKey {
  shootingPosition: number;
}

const placeKey = ({ athleteId, eventId }: OpenList) => `${athleteId}:${eventId ?? 'no-event'}`;

const LANES = 30;
const REMEMBERED_PLACES = 10;
const CHOICES_DELAY_MS = 1000;

/** What the shooting screen records: one session a target, for one athlete at a time. */
export class Recorder extends TargetBook {
  readonly options = createStore<RecorderOptions>(() => ({
    settings: defaultDisplaySettings,
    shootingPosition: 1,
    compared: [],
    zeroingPlace: null,
    areLanesCollapsed: false,
    foldedLanes: new Set(),
    isSyncing: false,
  }));

  protected readonly logTag = '[ShootingSession]';
  /** Two athletes side by side; what they hold has to be saved, too, before the screen closes. */
  readonly panes = new Set<TargetBook>();
  private places = new Map<string, Place>();
  private areSettingsLoaded = false;
  private choicesTimer?: ReturnType<typeof setTimeout>;
  private isClosed = false;

  constructor(readonly route: RecorderRoute) {
    super();
    const opened = route.sessionId ? this.storedSession(route.sessionId) : undefined;
    const list = {
      athleteId: opened?.athlete_id ?? route.athleteId ?? null,
      eventId: opened ? (opened.event_id ?? null) : (route.eventId ?? null),
    };
    const { zeroingRow: row, zeroingColumn: column } = route;
    if (row !== undefined && column !== undefined) {
      this.options.setState({ zeroingPlace: { row, column } });
    }
    if (opened) this.openSession(list, opened);
    else this.openNewSession(list, route.sessionType);
  }

  /** Once the screen is there. */
  async start(): Promise<void> {
    this.watch();
    const [settings, choices, unassigned, openEvent] = await Promise.all([
      loadDisplaySettings(),
      loadShootingSettings(),
      loadUnassignedTargets(),
      loadOpenEvent(),
    ]);
    if (this.isClosed) return;
    this.options.setState({ settings });
    this.goOnIn(openEvent);
    if (this.state.getState().athleteId === null) this.followUnassigned(unassigned);
    this.areSettingsLoaded = true;
    const isUntouched = !isRecorded(this.current) && !this.isStored(this.current.sessionId);
    if (choices && isUntouched && !this.route.sessionId) {
      this.options.setState({ shootingPosition: choices.position });
      if (!this.route.sessionType) this.retypeCurrent(choices.type);
    }
    this.keepChoices();
  }

  override close(): Promise<boolean> {
    this.isClosed = true;
    clearTimeout(this.choicesTimer);
    void keepOpenEvent(null);
    return super.close();
  }

  protected takesLapsWithShots = () => this.options.getState().settings.timerAutoSplit;

  /** The time since the last shot is none of a shot's, unless one still lacks a lap. */
  protected isClosingLapKept(lap: number): boolean {
    const { shots, splits = [], elapsedMs = 0 } = this.current;
    const measured = (laps: typeof splits) =>
      pairSplitsToShots(shots, laps).filter(hasMeasuredSplit).length;
    const closing = { total: elapsedMs + lap, split: lap };
    return shots.length === 0 || measured([...splits, closing]) > measured(splits);
  }

  protected emptyTarget(): RecorderTarget {
    return blankTarget(generateId(), { type: this.current.type });
  }

  // Settings

  changeSettings(changes: Partial<ShootingDisplaySettings>): void {
    const settings = { ...this.options.getState().settings, ...changes };
    this.options.setState({ settings });
    // What the recorder starts with must never replace what is stored.
    if (this.areSettingsLoaded) void saveDisplaySettings(settings);
  }

  stepShootingPosition(step: number): void {
    this.options.setState(({ shootingPosition }) => ({
      shootingPosition: Math.min(LANES, Math.max(1, shootingPosition + step)),
    }));
  }

  /** The next recording begins with the same lane and type. */
  private keepChoices(): void {
    const read = () => {
      const { type, stance } = this.current;
      return { position: this.options.getState().shootingPosition, type, stance };
    };
    let kept = JSON.stringify(read());
    const keep = () => {
      const choices = read();
      const text = JSON.stringify(choices);
      if (text === kept || this.isClosed) return;
      kept = text;
      clearTimeout(this.choicesTimer);
      this.choicesTimer = setTimeout(() => void saveShootingSettings(choices), CHOICES_DELAY_MS);
    };
    this.state.subscribe(keep);
    this.options.subscribe(keep);
  }

  /**
   * A reload leads back into its event: no list outside of it has what was shot there. Whoever looks at a past race or
   * comes back for another training begins outside.
   */
  private goOnIn(openEvent: string | null): void {
    const { athleteId, eventId } = this.state.getState();
    const today = toDateString(new Date());
    const event = offeredEvents(useStore.getState(), athleteId).find(
      (each) => String(each.id) === openEvent && !isPastEvent(each, today),
    );
    const isNew = eventId === null && !this.route.sessionId && !isRecorded(this.current);
    if (event && isNew) this.switchEvent(event.id, 'switch');
    void keepOpenEvent(this.state.getState().eventId);
    this.state.subscribe((state, before) => {
      // Whatever is saved there begins the hour anew.
      const isSaved = state.saveState === 'saved' && before.saveState !== 'saved';
      const isNews = state.eventId !== before.eventId || (isSaved && state.eventId !== null);
      if (isNews && !this.isClosed) void keepOpenEvent(state.eventId);
    });
  }

  // Targets

  /** By the next one. A training often ends standing, and the next day's begins prone. */
  private takenOver(last?: RecorderTarget): Partial<Pick<RecorderTarget, 'type' | 'stance'>> {
    return last && isOfToday(last) ? last : { type: this.route.sessionType };
  }

  addTarget(): void {
    const { targets } = this.state.getState();
    const target = blankTarget(generateId(), this.takenOver(targets.at(-1)));
    this.show([...targets, target], targets.length, { isSameTarget: false });
  }

  /**
   * Its session goes with it when it was the last one there, or stays empty when the user may not
   * delete it. Fails when the storage does.
   */
  async removeTarget(removed: TargetKey): Promise<void> {
    const isRemoved = (target: RecorderTarget) =>
      target.sessionId === removed.sessionId && target.targetNumber === removed.targetNumber;
    const { sessionId } = removed;
    const { athletes, user } = useStore.getState();
    const stored = this.storedSession(sessionId);
    const mayDelete = !stored || canDeleteShootingSession(stored, athletes, user?.id);
    if (mayDelete && this.targetsOf(sessionId).length <= 1) return this.deleteSession(sessionId);
    this.dropTargets(isRemoved);
    this.noteBoards(sessionId);
    this.saveSoon();
  }

  toggleCompared(key: TargetKey): void {
    const { sessionId, targetNumber } = key;
    const isKey = (other: TargetKey) =>
      other.sessionId === sessionId && other.targetNumber === targetNumber;
    this.options.setState(({ compared }) => ({
      compared: compared.some(isKey)
        ? compared.filter((other) => !isKey(other))
        : [...compared, { sessionId, targetNumber }],
    }));
  }

  clearCompared(): void {
    this.options.setState({ compared: [] });
  }

  /** Goes on with what was recorded for nobody yet, and keeps it until an athlete has it. */
  private followUnassigned(left: readonly RecorderTarget[]): void {
    const back = left.filter(({ sessionId }) => !this.storedSession(sessionId));
    if (back.length > 0) {
      for (const { sessionId } of back) this.note(sessionId);
      const targets = [...back, ...this.state.getState().targets.filter(isRecorded)];
      this.show(targets, targets.length - 1, { isSameTarget: isRecorded(this.current) });
    }
    const keep = () => keepUnassignedTargets(this.state.getState().targets.filter(isRecorded));
    const stop = this.state.subscribe(({ athleteId, targets }, before) => {
      if (this.isClosed || targets === before.targets) return;
      if (athleteId === null) {
        void keep();
        return;
      }
      stop();
      void this.saveImmediately().then(async (isStored) => {
        if (isStored) await this.forgetUnassigned();
      });
    });
    // A quick first shot may have come before.
    void keep();
  }

  forgetUnassigned(): Promise<void> {
    return keepUnassignedTargets([]);
  }

  // Athlete and event

  /** Whether a change of athlete or event has anything to move: the target in sight. */
  get hasRecording(): boolean {
    return this.targetsOf(this.current.sessionId).some(isRecorded);
  }

  /** The first athlete gets all that was recorded before one was chosen: it is nobody else's. */
  switchAthlete(athleteId: string, behavior: SwitchBehavior): void {
    const { athleteId: before, eventId } = this.state.getState();
    if (athleteId === before) return;
    if (!rowsBy(useStore.getState().athletes, 'id', athleteId)[0]) {
      logger.error('[ShootingSession] Invalid athlete ID for switch:', athleteId);
      return;
    }
    if (before === null) this.giveAllTo({ athleteId, eventId });
    else this.switchTo({ athleteId, eventId }, behavior);
  }

  private giveAllTo(list: OpenList): void {
    const { current } = this;
    const recorded = this.state.getState().targets.filter(isRecorded);
    if (recorded.length === 0) {
      this.openNewSession(list, this.takenOver(current).type);
      return;
    }
    const given = isRecorded(current) ? recorded : [...recorded, current];
    const ids = new Set(given.map(({ sessionId }) => sessionId));
    const targets = [...this.openList(list, ids), ...given];
    for (const id of ids) this.note(id, { athlete_id: list.athleteId!, event_id: list.eventId });
    this.show(targets, targets.indexOf(current), { isSameTarget: true });
    this.saveSoon();
  }

  switchEvent(eventId: string, behavior: SwitchBehavior): void {
    const { athleteId, eventId: before } = this.state.getState();
    if (eventId === before) return;
    if (athleteId === null) this.state.setState({ eventId });
    else this.switchTo({ athleteId, eventId }, behavior);
  }

  private switchTo(list: OpenList, behavior: SwitchBehavior): void {
    const { current } = this;
    const { sessionId } = current;
    const moved = this.targetsOf(sessionId);
    if (behavior === 'switch' || !moved.some(isRecorded)) {
      this.openNewSession(list, this.takenOver(current).type);
      return;
    }
    const targets = [...this.openList(list, new Set([sessionId])), ...moved];
    this.note(sessionId, { athlete_id: list.athleteId!, event_id: list.eventId });
    this.show(targets, targets.indexOf(current), { isSameTarget: true });
    this.saveSoon();
  }

  /** From another athlete, side by side: goes on where this one's recording was left. */
  showAthlete(athleteId: string): void {
    const { athleteId: before, eventId } = this.state.getState();
    if (athleteId === before) return;
    this.rememberPlace();
    const list = { athleteId, eventId };
    const place = this.places.get(placeKey(list));
    const session = place && this.storedSession(place.sessionId);
    if (!session) {
      this.openNewSession(list, this.takenOver(this.current).type);
      return;
    }
    this.options.setState({ shootingPosition: place.shootingPosition });
    this.openSession(list, session, place.targetNumber);
  }

  showZeroingPlace(zeroingPlace: ZeroingPlace): void {
    this.options.setState({ zeroingPlace });
  }

  collapseLanes = (areLanesCollapsed: boolean): void => {
    this.options.setState({ areLanesCollapsed });
  };

  foldLanes = (boardId: string): void => {
    const foldedLanes = new Set(this.options.getState().foldedLanes);
    if (!foldedLanes.delete(boardId)) foldedLanes.add(boardId);
    this.options.setState({ foldedLanes });
  };

  private rememberPlace(): void {
    const key = placeKey(this.state.getState());
    const { sessionId, targetNumber } = this.current;
    const { shootingPosition } = this.options.getState();
    this.places.delete(key);
    this.places.set(key, { sessionId, targetNumber, shootingPosition });
    const [oldest] = this.places.keys();
    if (this.places.size > REMEMBERED_PLACES) this.places.delete(oldest!);
  }

  private openSession(list: OpenList, session: ShootingSession, targetNumber?: number): void {
    const { id, type } = session;
    const targets = this.openList(list);
    // Another athlete or event has it by now.
    if (!this.isStored(id)) {
      this.showNewSession(targets, type);
      return;
    }
    const ofSession = (target: RecorderTarget) => target.sessionId === id;
    if (!targets.some(ofSession)) targets.push(emptyTargetOf(session));
    const wanted = targets.findIndex(
      (target) => ofSession(target) && target.targetNumber === targetNumber,
    );
    const index = wanted < 0 ? targets.findIndex(ofSession) : wanted;
    this.show(targets, index, { isSameTarget: false });
  }

  /** Who may only look sees what was shot, and no blank target beside it. */
  protected override show(
    targets: readonly RecorderTarget[],
    index: number,
    options: { isSameTarget: boolean },
  ): void {
    const shot = this.isReadOnly()
      ? targets.filter((target) => isRecorded(target) || this.isStored(target.sessionId))
      : targets;
    if (shot.length === 0) super.show(targets, index, options);
    else {
      const place = shot.indexOf(targets[index]!);
      super.show(shot, place < 0 ? shot.length - 1 : place, options);
    }
  }

  private openNewSession(list: OpenList, type?: RecorderTarget['type']): void {
    this.showNewSession(this.openList(list), type);
  }

  private showNewSession(targets: RecorderTarget[], type?: RecorderTarget['type']): void {
    const last = this.takenOver(targets.at(-1));
    const blank = blankTarget(generateId(), { type: type ?? last.type, stance: last.stance });
    this.show([...targets, blank], targets.length, { isSameTarget: false });
  }

  /** A target that has waited for its first shot since another day gives way to one of today. */
  protected override comeBack(): void {
    const { athleteId, eventId } = this.state.getState();
    const isWaiting = !this.current.date && !isOfToday(this.current);
    if (isWaiting && athleteId !== null) this.openNewSession({ athleteId, eventId });
  }

  private retypeCurrent(type: RecorderTarget['type']): void {
    const { targets, currentTargetIndex } = this.state.getState();
    this.state.setState({
      targets: targets.map((target, index) =>
        index === currentTargetIndex ? { ...target, type } : target,
      ),
    });
  }

  // Rights and synchronisation

  /** Without an athlete anybody may begin. */
  isReadOnly(records = useStore.getState()): boolean {
    const { athleteId, eventId } = this.state.getState();
    return athleteId !== null && !canRecordForAthlete(records, athleteId, eventId);
  }

  /** The list follows the store, so all that the synchronisation brings is on the screen after it. */
  async syncAndReloadTargets(): Promise<void> {
    if (this.options.getState().isSyncing) return;
    this.options.setState({ isSyncing: true });
    try {
      await this.saveImmediately();
      await syncManager.forceSync();
    } catch (error) {
      logger.error('[ShootingSession] Sync error:', error);
    } finally {
      this.options.setState({ isSyncing: false });
    }
  }
}
