import type { StopwatchLap } from './stopwatchState';

export const exportTypes = {
  csv: 'text/csv',
  xlsx: 'application/vnd.openxmlformats-officedocument.spreadsheetml.sheet',
  pdf: 'application/pdf',
} as const;

export type ExportFormat = keyof typeof exportTypes;

/** What the server makes a document of. */
export interface StopwatchExport {
  format: ExportFormat;
  laps: {
    lap_number: number;
    lap_time_ms: number;
    total_time_ms: number;
    note: string | null;
  }[];
  elapsed_ms: number;
  best_lap_ms: number | null;
  worst_lap_ms: number | null;
  average_lap_ms: number | null;
}

export interface TimedSession extends Omit<StopwatchExport, 'format' | 'laps'> {
  laps: readonly StopwatchLap[];
}

export function toStopwatchExport(session: TimedSession, format: ExportFormat): StopwatchExport {
  return {
    format,
    laps: session.laps.map(({ lap_number, lap_time_ms, total_time_ms, note }) => ({
      lap_number,
      lap_time_ms,
      total_time_ms,
      note: note || null,
    })),
    elapsed_ms: session.elapsed_ms,
    best_lap_ms: session.best_lap_ms,
    worst_lap_ms: session.worst_lap_ms,
    average_lap_ms: session.average_lap_ms,
  };
}
