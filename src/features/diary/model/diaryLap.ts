/** A lap of the stopwatch, kept with a diary activity. */
export interface DiaryLap {
  lap_number: number;
  lap_time_ms: number;
  /** Elapsed at the end of the lap. */
  total_time_ms: number;
  note?: string;
}
