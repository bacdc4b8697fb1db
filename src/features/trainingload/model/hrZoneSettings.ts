/** The threshold heart rate of the days before `until`, back to the entry before. */
export interface ZoneHistoryEntry {
  until: string;
  threshold_hr: number | null;
}

/** An athlete's heart-rate zones; all rates in beats per minute. */
export interface HrZoneSettings {
  max_hr_source: 'age' | 'manual' | 'measured';
  /** Holds for the sources "manual" and "measured". */
  manual_max_hr: number | null;
  /** The highest rate that still belongs to the zone; zone 5 is everything above the fourth. */
  zone1_max: number;
  zone2_max: number;
  zone3_max: number;
  zone4_max: number;
  effective_from?: string;
  zone_history?: ZoneHistoryEntry[];
}
