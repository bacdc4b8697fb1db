import type { KmSegment } from '@/features/diary/model/diaryActivity';

// How much speed each heartbeat loses from the first half of a steady session to the second.

const MIN_SEGMENTS = 4;
const MIN_SECONDS = 1200;
/** Standard deviation of the speeds over their mean: what varies more is no steady session. */
const MAX_PACE_VARIATION = 0.25;
/** Metres of distance for each metre climbed. */
const CLIMB_CREDIT_METRES = 8;

export interface DecouplingHalf {
  distanceKm: number;
  durationSeconds: number;
  /** Metres a second, with what is credited for the climb. */
  speed: number;
  heartRate: number;
}

export interface DecouplingResult {
  /** Positive where the second half was less efficient. */
  percent: number;
  first: DecouplingHalf;
  second: DecouplingHalf;
}

export type DecouplingBand = 'excellent' | 'good' | 'fatigued' | 'tooHard';

interface Usable {
  km: number;
  /** With the climb's credit. */
  metres: number;
  seconds: number;
  heartRate: number;
}

function usableSegments(segments: readonly KmSegment[]): Usable[] {
  return segments.flatMap((segment) => {
    const { distance_km: km, duration_seconds: seconds, heart_rate_avg: heartRate } = segment;
    if (!(km > 0) || !seconds || seconds < 0 || !heartRate || heartRate < 0) return [];
    const metres = km * 1000 + (segment.elevation_gain_m ?? 0) * CLIMB_CREDIT_METRES;
    return [{ km, metres, seconds, heartRate }];
  });
}

const sumOf = (segments: readonly Usable[], amount: (segment: Usable) => number) =>
  segments.reduce((sum, segment) => sum + amount(segment), 0);

function isSteady(segments: readonly Usable[]): boolean {
  const speed = ({ metres, seconds }: Usable) => metres / seconds;
  const mean = sumOf(segments, speed) / segments.length;
  const variance = sumOf(segments, (segment) => (speed(segment) - mean) ** 2) / segments.length;
  return mean > 0 && Math.sqrt(variance) <= MAX_PACE_VARIATION * mean;
}

/** How many segments make the first half by time; the one in the middle goes where it lies more. */
function halfwayIndex(segments: readonly Usable[], totalSeconds: number): number {
  const half = totalSeconds / 2;
  let before = 0;
  for (const [index, { seconds }] of segments.entries()) {
    const after = before + seconds;
    if (after >= half) return after - half < half - before ? index + 1 : index;
    before = after;
  }
  return segments.length;
}

function summarize(segments: readonly Usable[]): DecouplingHalf {
  const durationSeconds = sumOf(segments, ({ seconds }) => seconds);
  const beats = sumOf(segments, ({ heartRate, seconds }) => heartRate * seconds);
  return {
    distanceKm: Math.round(sumOf(segments, ({ km }) => km) * 100) / 100,
    durationSeconds,
    speed: sumOf(segments, ({ metres }) => metres) / durationSeconds,
    heartRate: Math.round(beats / durationSeconds),
  };
}

/** Null for a session that is too short, too uneven, or without heart rates. */
export function aerobicDecoupling(
  segments: readonly KmSegment[] | null | undefined,
): DecouplingResult | null {
  const usable = usableSegments(segments ?? []);
  const total = sumOf(usable, ({ seconds }) => seconds);
  if (usable.length < MIN_SEGMENTS || total < MIN_SECONDS || !isSteady(usable)) return null;
  const halfway = halfwayIndex(usable, total);
  if (halfway === 0 || halfway === usable.length) return null;
  const first = summarize(usable.slice(0, halfway));
  const second = summarize(usable.slice(halfway));
  const [before, after] = [first, second].map(({ speed, heartRate }) => speed / heartRate);
  if (!Number.isFinite(before) || before! <= 0 || !Number.isFinite(after)) return null;
  const percent = Math.round(((before! - after!) / before!) * 1000) / 10;
  return { percent, first, second };
}

export function decouplingBand(percent: number): DecouplingBand {
  if (percent < 3) return 'excellent';
  if (percent < 5) return 'good';
  return percent <= 8 ? 'fatigued' : 'tooHard';
}
