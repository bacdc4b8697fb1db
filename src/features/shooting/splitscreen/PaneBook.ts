import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { toDateString } from '@/shared/days';
import { generateId } from '@/shared/ids';
import { boardTargetNumbers } from '../model/dryFireBoard';
import type { ShootingSession, ShootingSessionType } from '../model/shootingSession';
import type { Shot } from '../model/shot';
import {
  blankTarget,
  isSameTarget,
  type RecorderTarget,
  SHOTS_OF_A_TARGET,
  type TargetKey,
} from '../recorder/engine/recorderTarget';
import { TargetBook } from '../recorder/engine/TargetBook';
import { newShot, withTargetNumber } from '../recorder/engine/targetEdits';

interface PaneOptions {
  eventId: string;
  /** Of the sessions that the pane begins and goes on with. */
  sessionType: ShootingSessionType;
  athleteId: string | null;
  takesLapsWithShots: () => boolean;
}

/** One of two athletes side by side. A bout is one session here, with targets 1, 2, 3 … */
export class PaneBook extends TargetBook {
  logTag = '[SplitScreen]';
  private readonly sessionType: ShootingSessionType;
  protected readonly takesLapsWithShots: () => boolean;

  constructor({ eventId, sessionType, athleteId, takesLapsWithShots }: PaneOptions) {
    super();
    this.sessionType = sessionType;
    this.takesLapsWithShots = takesLapsWithShots;
    this.state.setState({ eventId });
    this.open(athleteId);
  }

  open(athleteId: string | null): void {
    const { eventId } = this.state.getState();
    const targets = this.openList({ athleteId, eventId });
    const last = targets.at(-1);
    if (!last || !this.isOngoing(last.sessionId)) targets.push(this.emptyTarget());
    else if (last.shots.length >= SHOTS_OF_A_TARGET) targets.push(this.nextTarget(targets));
    this.show(targets, targets.length - 1, { isSameTarget: false });
  }

  addTarget(): void {
    const { targets, athleteId } = this.state.getState();
    if (athleteId === null) return;
    this.show([...targets, this.nextTarget(targets)], targets.length, { isSameTarget: false });
  }

  /** In the session of the last one, or where that is over in a new one. */
  private nextTarget(targets: readonly RecorderTarget[]): RecorderTarget {
    const { sessionId, stance } = targets.at(-1)!;
    const type = this.sessionType;
    if (!this.isOngoing(sessionId)) return blankTarget(generateId(), { type });
    const numbers = targets
      .filter((target) => target.sessionId === sessionId)
      .map(({ targetNumber }) => targetNumber);
    const targetNumber = Math.max(...numbers) + 1;
    return { ...blankTarget(sessionId, { type, stance }), targetNumber };
  }

  /** The only one is emptied; the others of its session move up. */
  removeTarget(removed: TargetKey): void {
    const { targets, currentTargetIndex } = this.state.getState();
    const index = targets.findIndex((target) => isSameTarget(target, removed));
    const target = targets[index];
    if (!target) return;
    const { sessionId } = target;
    const isCurrent = index === currentTargetIndex;
    if (targets.length === 1) {
      const emptied = { ...target, shots: [], splits: [], elapsedMs: undefined };
      this.show([{ ...emptied, dryFireHits: undefined }], 0, { isSameTarget: false });
    } else {
      let number = 0;
      const left = targets
        .filter((other) => other !== target)
        .map((other) => {
          if (other.sessionId !== sessionId) return other;
          number += 1;
          return withTargetNumber(other, number);
        });
      const next = currentTargetIndex - (index < currentTargetIndex ? 1 : 0);
      this.show(left, next, { isSameTarget: !isCurrent });
    }
    this.noteBoards(sessionId);
    this.saveSoon();
  }

  protected isClosingLapKept = () => true;

  /** A pane has no wind and no corrections. */
  protected override shotAt(x: number, y: number): Shot {
    const { wind, wind_horizontal, wind_vertical, ...shot } = newShot(this.current, x, y);
    return shot;
  }

  /** Sessions with nothing but a board are the recorder's. */
  protected override targetsOfSessions(
    sessions: readonly ShootingSession[],
    shots: readonly Shot[],
  ): RecorderTarget[] {
    const plotted = sessions.filter(
      ({ id }) => rowsBy(shots, 'shooting_session_id', id).length > 0,
    );
    return super.targetsOfSessions(plotted, shots);
  }

  /** Goes on with a session of today in which nothing was shot yet. */
  protected emptyTarget(): RecorderTarget {
    const { shots } = useStore.getState();
    const begun = this.storedSessions().find(
      ({ id }) => this.isOngoing(id) && rowsBy(shots, 'shooting_session_id', id).length === 0,
    );
    return begun
      ? blankTarget(begun.id, { type: begun.type })
      : blankTarget(generateId(), { type: this.sessionType });
  }

  /** The user's own of today, of the chosen type. Where a board was used, shots would not count. */
  private isOngoing(sessionId: string): boolean {
    const session = this.storedSession(sessionId);
    return (
      !session ||
      (session.session_date === toDateString(new Date()) &&
        session.type === this.sessionType &&
        String(session.user_id) === String(useStore.getState().user?.id) &&
        boardTargetNumbers(session.dry_fire_results).size === 0)
    );
  }
}
