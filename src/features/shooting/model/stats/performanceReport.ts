import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot } from '@/features/shooting/model/shot';
import { afterInteractions } from '@/platform/afterInteractions';
import { forEachInChunks } from './forEachInChunks';
import { PerformanceFigures, type PerformanceReport } from './PerformanceFigures';

const SHOTS_PER_TURN = 200;
const SESSIONS_PER_TURN = 50;

/** Shots come oldest session first, or the trends are noise. Callers leave removed shots out. */
export function generatePerformanceReport(
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
): PerformanceReport {
  const figures = new PerformanceFigures(sessions, shots.length);
  shots.forEach(figures.addShot);
  sessions.forEach(figures.addSession);
  return figures.report();
}

/** The same report, once the screen has come to rest, and without keeping taps waiting. */
export async function generatePerformanceReportAsync(
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
): Promise<PerformanceReport> {
  await new Promise<void>((resolve) => {
    afterInteractions(resolve);
  });
  const figures = new PerformanceFigures(sessions, shots.length);
  await forEachInChunks(shots, SHOTS_PER_TURN, figures.addShot);
  await forEachInChunks(sessions, SESSIONS_PER_TURN, figures.addSession);
  return figures.report();
}
