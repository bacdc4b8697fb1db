import { toDateString, toTimeString } from '@/shared/days';
import type { Board } from '../../model/dryFireBoard';
import type { ShootingSessionType } from '../../model/shootingSession';
import type { Shot, Stance } from '../../model/shot';
import type { TimerSplit } from '../../model/timerLaps';
import type { WeatherValue } from '../../model/weather';

/** One target that is open in the recorder. Never changed in place. */
export interface RecorderTarget {
  /** In the order of their numbers. */
  shots: readonly Shot[];
  type: ShootingSessionType;
  stance: Stance;
  sessionId: string;
  /** Within the session, from 1. */
  targetNumber: number;
  /** The day on which it was shot; none while it is blank. */
  date?: string;
  /** "HH:MM" */
  time: string;
  /** The day on which a blank target got its time: its first shot may come on another one. */
  timedOn?: string;
  /** Of all laps together. */
  elapsedMs?: number;
  splits?: readonly TimerSplit[];
  /** Clicks: positive is up and right. */
  correctionVertical?: number;
  correctionHorizontal?: number;
  /** -10..10 */
  wind?: number;
  weather?: WeatherValue;
  dryFireHits?: Board;
}

/** Names a target for as long as it is open, wherever it stands in the list. */
export type TargetKey = Pick<RecorderTarget, 'sessionId' | 'targetNumber'>;

export const isSameTarget = (one: TargetKey, other: TargetKey | null | undefined): boolean =>
  one.sessionId === other?.sessionId && one.targetNumber === other.targetNumber;

export function blankTarget(
  sessionId: string,
  { type = 'training', stance = 'prone' }: Partial<Pick<RecorderTarget, 'type' | 'stance'>> = {},
  now: Date = new Date(),
): RecorderTarget {
  return {
    shots: [],
    type,
    stance,
    sessionId,
    targetNumber: 1,
    time: toTimeString(now),
    timedOn: toDateString(now),
  };
}

/** With the day of its first shot, and a time of that day. */
export function firstShotAt(target: RecorderTarget, now: Date): RecorderTarget {
  const date = toDateString(now);
  return { ...target, date, time: target.timedOn === date ? target.time : toTimeString(now) };
}

/** Whether it was shot today, or has waited for its first shot since today. */
export const isOfToday = ({ date, timedOn }: RecorderTarget): boolean =>
  (date ?? timedOn) === toDateString(new Date());

/** Whether it has shots or a used board. */
export const isShotAt = ({ shots, dryFireHits }: RecorderTarget): boolean =>
  shots.length > 0 || Boolean(dryFireHits?.length);

export const SHOTS_OF_A_TARGET = 5;

/** Whether the next shot belongs to another bout. Zeroing takes as many shots as it needs. */
export const isBoutOver = ({ type, shots, dryFireHits }: RecorderTarget): boolean =>
  shots.length >= (type === 'zeroing' ? 1 : SHOTS_OF_A_TARGET) || Boolean(dryFireHits?.length);

/** Whether anything was recorded on it. */
export const isRecorded = (target: RecorderTarget): boolean =>
  isShotAt(target) || Boolean(target.splits?.length);
