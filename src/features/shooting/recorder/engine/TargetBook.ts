import { toDateString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import { boardHitCount, toggleSlot } from '../../model/dryFireBoard';
import type { ShootingSessionType } from '../../model/shootingSession';
import type { Shot, Stance } from '../../model/shot';
import { withoutLap, withStance } from '../../model/timerLaps';
import type { WeatherValue } from '../../model/weather';
import {
  firstShotAt,
  isRecorded,
  isSameTarget,
  type RecorderTarget,
  type TargetKey,
} from './recorderTarget';
import { type BookState, type Edit, StoredTargets } from './StoredTargets';
import { boardsToSave, weatherText } from './sessionRecord';
import { isRunning, lapUpTo, startTimer, stoppedTimer } from './shotTimer';
import {
  newShot,
  withConditions,
  withLap,
  withLaps,
  withMovedShot,
  withoutShot,
} from './targetEdits';
import { type Touch, withoutTouch } from './undoTouch';

/**
 * What a coach does to the open targets. Edits apply to the list at once, so that a second tap before
 * the next frame builds on the first, and are saved a moment later.
 */
export abstract class TargetBook extends StoredTargets {
  /** Of all open targets, the latest last. */
  private touches: { on: TargetKey; touch: Touch }[] = [];

  protected abstract takesLapsWithShots(): boolean;
  abstract addTarget(): void;

  selectTarget(index: number): void {
    const { targets, currentTargetIndex } = this.state.getState();
    if (index === currentTargetIndex || !targets[index]) return;
    this.state.setState({ currentTargetIndex: index, timer: stoppedTimer });
  }

  // Shots; the target draws nothing anew for these, so they stay the same functions

  addShot = (x: number, y: number, now = Date.now()): void => {
    const shot = this.shotAt(x, y);
    const target = { ...this.current, shots: [...this.current.shots, shot] };
    this.editTarget(...this.withAutoLap(target, shot.id, now));
    this.noteTouch({ kind: 'shot', shotId: shot.id });
    this.saveSoon();
  };

  protected shotAt(x: number, y: number): Shot {
    return newShot(this.current, x, y);
  }

  moveShot = (shotId: string, x: number, y: number): void => {
    const from = this.current.shots.find(({ id }) => id === shotId);
    if (from) this.noteTouch({ kind: 'move', shotId, from });
    this.editTarget(withMovedShot(this.current, shotId, x, y));
    this.saveSoon();
  };

  removeShot = (shotId: string): void => {
    const before = this.current;
    if (!before.shots.some(({ id }) => id === shotId)) return;
    this.noteTouch({ kind: 'removal', shotId, nextId: generateId(), before });
    this.editTarget(withoutShot(before, shotId));
    this.saveSoon();
  };

  /** Of what was shot before the target was opened here, the last shot goes. */
  undoLastTouch(): void {
    const { current } = this;
    const here = this.touches.filter(({ on }) => isSameTarget(on, current));
    // Another device may have removed what was touched.
    const latest = here.findLast(({ touch }) => withoutTouch(current, touch));
    const later = here.slice(latest ? here.indexOf(latest) : 0);
    this.touches = this.touches.filter((each) => !later.includes(each));
    const touch = latest?.touch;
    const last = current.shots.at(-1);
    const undone = touch ? withoutTouch(current, touch) : last && withoutShot(current, last.id);
    if (!undone) return;
    this.editTarget(undone);
    if (touch?.kind === 'removal') this.renameTouched(touch.shotId, touch.nextId);
    if (touch?.kind === 'board') this.noteBoards(current.sessionId);
    this.saveSoon();
  }

  /** What was done to a shot before it was removed can still be undone once it is back. */
  private renameTouched(shotId: string, nextId: string): void {
    this.touches = this.touches.map((each) =>
      each.touch.kind !== 'board' && each.touch.shotId === shotId
        ? { ...each, touch: { ...each.touch, shotId: nextId } }
        : each,
    );
  }

  protected followRenewed(ids: ReadonlyMap<string, string>): void {
    this.touches = this.touches.map(({ on, touch }) => {
      const sessionId = ids.get(on.sessionId) ?? on.sessionId;
      return { on: { ...on, sessionId }, touch };
    });
  }

  private noteTouch(touch: Touch): void {
    const { sessionId, targetNumber } = this.current;
    this.touches.push({ on: { sessionId, targetNumber }, touch });
  }

  toggleBoard = (slot: number, now = Date.now()): void => {
    const before = this.current;
    const { targetNumber, elapsedMs = 0 } = before;
    const hits = toggleSlot(before.dryFireHits, slot);
    // Five misses are a result where nothing was plotted; beside shots a slot was tapped by mistake, and tapped back.
    const isTakenBack = before.shots.length > 0 && boardHitCount(hits) === 0;
    const target = { ...before, dryFireHits: isTakenBack ? undefined : hits };
    const lapId = (lap: number) => `board-${targetNumber}-${slot}-${elapsedMs + lap}`;
    this.editTarget(...this.withAutoLap(target, lapId, now));
    const { splits } = this.current;
    const lap = splits === before.splits ? undefined : splits?.at(-1);
    this.noteTouch({ kind: 'board', slot, before, lapId: lap?.shotId });
    this.noteBoards(target.sessionId);
    this.saveSoon();
  };

  // What holds for the whole session, and so for each of its targets

  setType(type: ShootingSessionType): void {
    this.editSession({ type }, (target) => ({ ...target, type }));
  }

  setTargetTime(time: string): void {
    const timedOn = toDateString(new Date());
    this.editSession({ session_time: time }, (target) => ({ ...target, time, timedOn }));
  }

  setTargetWeather(weather: WeatherValue): void {
    this.editSession({ weather_conditions: weatherText(weather) }, (target) => ({
      ...target,
      weather,
    }));
  }

  setWind(change: number | ((wind: number) => number)): void {
    const wind = typeof change === 'number' ? change : change(this.current.wind ?? 0);
    this.editSession({ wind }, (target) => withConditions(target, { wind }));
  }

  stepCorrection(axis: 'horizontal' | 'vertical', clicks: number): void {
    const field = axis === 'horizontal' ? 'correctionHorizontal' : 'correctionVertical';
    const value = (this.current[field] ?? 0) + clicks;
    this.editSession({ [`correction_${axis}`]: value }, (target) =>
      withConditions(target, { [field]: value }),
    );
  }

  setNotes(notes: string): void {
    this.editSession({ notes: notes || null }, (target) => target);
  }

  /** Each target has its own. The session's is that of its first. */
  setStance(stance: Stance): void {
    this.editTarget(withStance(this.current, stance));
    const { sessionId } = this.current;
    this.note(sessionId, { stance: this.targetsOf(sessionId)[0]!.stance });
    this.saveSoon();
  }

  // The shot timer

  startTimer(now = Date.now()): void {
    this.state.setState(({ timer }) => ({ timer: startTimer(timer, now) }));
  }

  pauseTimer(now = Date.now()): void {
    this.state.setState(({ timer }) => ({ timer: { ...timer, pausedAt: now } }));
  }

  /** The shot button: the first press starts the timer, each later one closes a lap. */
  handleTimerShot(now = Date.now()): void {
    const { timer } = this.state.getState();
    const lap = lapUpTo(timer, now);
    const restarted = { timer: { startedAt: now, pausedAt: null } };
    if (lap === null) {
      this.state.setState(restarted);
      return;
    }
    this.editTarget(withLap(this.current, lap, this.current.shots.at(-1)?.id), restarted);
    this.saveSoon();
  }

  stopTimer(now = Date.now()): void {
    const lap = lapUpTo(this.state.getState().timer, now);
    const stopped = { timer: stoppedTimer };
    if (lap === null || !this.isClosingLapKept(lap)) {
      this.state.setState(stopped);
      return;
    }
    this.editTarget(withLap(this.current, lap), stopped);
    this.saveSoon();
  }

  resetTimer(): void {
    const target = { ...this.current, splits: undefined, elapsedMs: undefined };
    this.editTarget(target, { timer: stoppedTimer });
    this.saveSoon();
  }

  removeLap(index: number): void {
    const { splits = [] } = this.current;
    if (!splits[index]) return;
    this.editTarget(withLaps(this.current, withoutLap(splits, index)));
    this.saveSoon();
  }

  protected abstract isClosingLapKept(lap: number): boolean;

  private withAutoLap(
    target: RecorderTarget,
    shotId: string | ((lap: number) => string),
    now: number,
  ): [RecorderTarget, Partial<BookState>?] {
    const { timer } = this.state.getState();
    if (!isRunning(timer) || !this.takesLapsWithShots()) return [target];
    const lap = lapUpTo(timer, now)!;
    const id = typeof shotId === 'string' ? shotId : shotId(lap);
    return [withLap(target, lap, id), { timer: { startedAt: now, pausedAt: null } }];
  }

  private editTarget(target: RecorderTarget, alongside: Partial<BookState> = {}): void {
    const { targets, currentTargetIndex } = this.state.getState();
    const next = targets.slice();
    // Without an athlete it may wait for days until it is saved.
    const isFirst = !target.date && isRecorded(target);
    next[currentTargetIndex] = isFirst ? firstShotAt(target, new Date()) : target;
    this.state.setState({ ...alongside, targets: next });
    this.note(target.sessionId);
  }

  private editSession(fields: Edit, change: (target: RecorderTarget) => RecorderTarget): void {
    const { sessionId } = this.current;
    this.state.setState(({ targets }) => ({
      targets: targets.map((target) => (target.sessionId === sessionId ? change(target) : target)),
    }));
    this.note(sessionId, fields);
    this.saveSoon();
  }

  protected noteBoards(sessionId: string): void {
    this.note(sessionId, { dry_fire_results: boardsToSave(this.targetsOf(sessionId)) });
  }
}
