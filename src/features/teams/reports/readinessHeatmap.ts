/** A day of an athlete, judged from the heart rate variability. */
export type ReadinessState = 'ready' | 'caution' | 'rest' | 'none';

/** Athletes by day. */
export interface ReadinessHeatmap {
  /** Athletes who share their heart rate variability and have some. */
  shared_count: number;
  /** `dom` is the day of the month, as shown above the column. */
  days: { date: string; dom: string }[];
  rows: ReadinessHeatmapRow[];
}

export interface ReadinessHeatmapRow {
  /** Of the athlete. */
  id: string;
  name: string;
  shared: boolean;
  /** One for each of the days. */
  cells: { date: string; state: ReadinessState }[];
}
