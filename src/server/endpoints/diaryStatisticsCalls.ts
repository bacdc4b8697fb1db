import type { ApiRequests } from '../apiRequests';
import { withQuery } from './withQuery';

/** What was shot with the recorder. */
export interface RecordedShootingStats {
  total_sessions: number;
  total_shots: number;
  hit_percentage: number;
}

/** Fitness, fatigue and form of one day. */
export interface PMCPoint {
  date: string;
  ctl: number;
  atl: number;
  tsb: number;
}

export interface PMCSeries {
  /** Oldest first. */
  data: PMCPoint[];
  current: {
    ctl: number;
    atl: number;
    tsb: number;
    /** "fresh", "fatigued" or anything else, which is neutral. */
    form_status: string;
  };
  /** The day on which a new diary will make a form; null once it does. */
  form_from?: string | null;
}

export interface PMCForecast {
  forecast: Pick<PMCPoint, 'date' | 'tsb'>[];
  /** A sentence for the user. */
  recommendation: string;
  optimal_race_dates: string[];
}

/** Where the active plan would lead. */
export interface PMCProjection {
  projection?: PMCPoint[];
  plan?: { name: string } | null;
  /** Why there is none: "not_enough_history", or no active plan. */
  reason?: string | null;
}

/** Rolling counts by name and days, as in "rounds_7". Sums can arrive as text. */
export type RangeCounts = Record<string, number | string | undefined>;

export interface RangeVolume {
  /** Days of the two rolling windows; 7 and 28 when they are missing. */
  windows?: { short?: number; long?: number };
  has_data: boolean;
  days: number;
  current: RangeCounts;
  total: { range_days: number };
  /** Day by day, oldest first. */
  data: RangeCounts[];
  last_session_date: string | null;
}

export interface DiaryComparisonAthlete {
  athlete_id: string;
  name: string;
  metrics: {
    /** Kilometres. */
    total_distance: number;
    /** Minutes. */
    total_duration: number;
    /** Percent. */
    consistency_rate: number;
    session_count: number;
  };
}

/** Computed by the server. Days count back from today. */
export const diaryStatisticsCalls = (api: ApiRequests) => ({
  getDiaryShootingStats: (athlete_id: string, start_date: string, end_date: string) =>
    api.get<{ data: RecordedShootingStats | null }>(
      withQuery('/diary-entries/shooting-stats', { athlete_id, start_date, end_date }),
    ),
  getDiaryPMC: (athlete_id: string, days = 90) =>
    api.get<{ data: PMCSeries | null }>(withQuery('/diary-entries/pmc', { athlete_id, days })),
  getDiaryPMCForecast: (athlete_id: string) =>
    api.get<{ data: PMCForecast | null }>(withQuery('/diary-entries/pmc/forecast', { athlete_id })),
  /** The days lie ahead. */
  getDiaryPMCPlannedProjection: (athlete_id: string, days = 14) =>
    api.get<{ data: PMCProjection | null }>(
      withQuery('/diary-entries/pmc/planned-projection', { athlete_id, days }),
    ),
  getRangeVolume: (athlete_id: string, days = 90) =>
    api.get<{ data: RangeVolume | null }>(
      withQuery('/shooting-stats/range-volume', { athlete_id, days }),
    ),
  getDiarySuggestions: (athlete_id: string, date: string) =>
    api.get(withQuery('/diary-entries/suggestions', { athlete_id, date })),
  getDiaryWellnessTrends: (athlete_id: string, days = 28) =>
    api.get(withQuery('/diary-entries/wellness-trends', { athlete_id, days })),
  compareAthleteDiaries: (athleteIds: string[], period = '30d') => {
    const query = new URLSearchParams(athleteIds.map((id) => ['athlete_ids[]', id]));
    query.append('period', period);
    return api.get<{ data: { athletes: DiaryComparisonAthlete[] } }>(
      `/athletes/diary-comparison?${query}`,
    );
  },
});
