import type { ShootingSession } from '@/features/shooting/model/shootingSession';
import type { Shot, Stance } from '@/features/shooting/model/shot';
import {
  calculateDistanceFromCenter,
  effectiveStance,
  isShotHit,
  percentage,
} from '@/features/shooting/model/targetGeometry';
import { parseWeatherCondition, type WeatherCondition } from '@/features/shooting/model/weather';
import { mean, standardDeviation } from '@/shared/mean';
import { generateInsights } from './performanceInsights';
import type { ShootingInsight } from './shootingInsight';

// All accuracies are percent, not rounded.

export type Trend = 'improving' | 'declining' | 'stable';

export interface StanceAnalysisEntry {
  stance: Stance;
  total: number;
  hits: number;
  accuracy: number;
  avgDistanceFromCenter: number;
}

export interface ShotPositionEntry {
  position: number;
  total: number;
  hits: number;
  accuracy: number;
  /** The latest shots against all. */
  trend: Trend;
}

export interface WeatherConditionEntry {
  condition: WeatherCondition | 'unknown';
  /** Also those without a recorded shot. */
  sessionCount: number;
  shots: number;
  avgAccuracy: number;
  /** Of single sessions. */
  bestAccuracy: number;
  worstAccuracy: number;
}

export interface ConsistencyAnalysis {
  accuracyStdDev: number;
  /** Percent. */
  coefficientOfVariation: number;
  /** Of each session with enough shots. */
  sessionAccuracies: number[];
  level: 'high' | 'medium' | 'low';
}

export interface PerformanceReport {
  overallAccuracy: number;
  totalSessions: number;
  totalShots: number;
  totalHits: number;
  stanceAnalysis: StanceAnalysisEntry[];
  shotPositionAnalysis: ShotPositionEntry[];
  weatherAnalysis: WeatherConditionEntry[];
  consistencyAnalysis: ConsistencyAnalysis | null;
  insights: ShootingInsight[];
  /** The newer half of the sessions against the older one. */
  recentTrend: Trend;
}

class Tally {
  shots = 0;
  hits = 0;

  add(shots: number, hits: number): void {
    this.shots += shots;
    this.hits += hits;
  }

  get accuracy(): number {
    return percentage(this.hits, this.shots);
  }
}

interface WeatherTally {
  total: Tally;
  sessionCount: number;
  accuracies: number[];
}

const positions = [1, 2, 3, 4, 5];
/** Of all shots, oldest first, the last three tenths are the latest. */
const latestPart = (shots: number) => Math.floor((shots * 3) / 10);
const MIN_LATEST_SHOTS = 3;
const MIN_CONSISTENCY_SESSIONS = 5;
const MIN_CONSISTENCY_SHOTS = 5;
const MIN_TREND_SESSIONS = 4;

/**
 * What shots and sessions say about how an athlete shoots. First it is given each shot, oldest first, then each
 * session; in one go or in turns, the figures are the same. Boards take no part.
 */
export class PerformanceFigures {
  private readonly stances: ReadonlyMap<string, Stance | null | undefined>;
  private readonly firstLatest: number;
  private readonly total = new Tally();
  private readonly bySession = new Map<string, Tally>();
  private readonly byStance = {
    prone: { tally: new Tally(), distance: 0 },
    standing: { tally: new Tally(), distance: 0 },
  };
  private readonly byPosition = new Map(
    positions.map((position) => [position, { all: new Tally(), latest: new Tally() }]),
  );
  private readonly byWeather = new Map<WeatherConditionEntry['condition'], WeatherTally>();

  constructor(
    private readonly sessions: readonly ShootingSession[],
    shotCount: number,
  ) {
    this.stances = new Map(sessions.map(({ id, stance }) => [id, stance || null]));
    this.firstLatest = shotCount - latestPart(shotCount);
  }

  readonly addShot = (shot: Shot, index: number): void => {
    const sessionId = shot.shooting_session_id;
    const stance = effectiveStance(shot.stance, this.stances.get(sessionId));
    const hits = isShotHit(shot, stance) ? 1 : 0;
    this.total.add(1, hits);

    const ofStance = this.byStance[stance === 'prone' ? 'prone' : 'standing'];
    ofStance.tally.add(1, hits);
    ofStance.distance += calculateDistanceFromCenter(shot.position_x, shot.position_y);

    const ofPosition = this.byPosition.get(shot.shot_number);
    ofPosition?.all.add(1, hits);
    if (index >= this.firstLatest) ofPosition?.latest.add(1, hits);

    let ofSession = this.bySession.get(sessionId);
    if (!ofSession) {
      ofSession = new Tally();
      this.bySession.set(sessionId, ofSession);
    }
    ofSession.add(1, hits);
  };

  readonly addSession = (session: ShootingSession): void => {
    const condition = parseWeatherCondition(session.weather_conditions) ?? 'unknown';
    let weather = this.byWeather.get(condition);
    if (!weather) {
      weather = { total: new Tally(), sessionCount: 0, accuracies: [] };
      this.byWeather.set(condition, weather);
    }
    weather.sessionCount += 1;
    const tally = this.bySession.get(session.id);
    if (!tally) return;
    weather.total.add(tally.shots, tally.hits);
    weather.accuracies.push(tally.accuracy);
  };

  report(): PerformanceReport {
    const stances = this.stanceAnalysis();
    const shotPositions = this.shotPositionAnalysis();
    const weather = this.weatherAnalysis();
    const consistency = this.consistencyAnalysis();
    return {
      overallAccuracy: this.total.accuracy,
      totalSessions: this.sessions.length,
      totalShots: this.total.shots,
      totalHits: this.total.hits,
      stanceAnalysis: stances,
      shotPositionAnalysis: shotPositions,
      weatherAnalysis: weather,
      consistencyAnalysis: consistency,
      insights: generateInsights(stances, shotPositions, weather, consistency),
      recentTrend: this.recentTrend(),
    };
  }

  private stanceAnalysis(): StanceAnalysisEntry[] {
    return (['prone', 'standing'] as const).map((stance) => {
      const { tally, distance } = this.byStance[stance];
      const { shots: total, hits, accuracy } = tally;
      const avgDistanceFromCenter = total === 0 ? 0 : distance / total;
      return { stance, total, hits, accuracy, avgDistanceFromCenter };
    });
  }

  private shotPositionAnalysis(): ShotPositionEntry[] {
    return [...this.byPosition].map(([position, { all, latest }]) => {
      const change = latest.shots < MIN_LATEST_SHOTS ? 0 : latest.accuracy - all.accuracy;
      const { shots: total, hits, accuracy } = all;
      return { position, total, hits, accuracy, trend: trendOf(change, 5) };
    });
  }

  private weatherAnalysis(): WeatherConditionEntry[] {
    return [...this.byWeather].map(([condition, { total, sessionCount, accuracies }]) => ({
      condition,
      sessionCount,
      shots: total.shots,
      avgAccuracy: total.accuracy,
      bestAccuracy: accuracies.length === 0 ? 0 : Math.max(...accuracies),
      worstAccuracy: accuracies.length === 0 ? 0 : Math.min(...accuracies),
    }));
  }

  private consistencyAnalysis(): ConsistencyAnalysis | null {
    const sessionAccuracies = this.sessions.flatMap(({ id }) => {
      const tally = this.bySession.get(id);
      return tally && tally.shots >= MIN_CONSISTENCY_SHOTS ? tally.accuracy : [];
    });
    if (sessionAccuracies.length < MIN_CONSISTENCY_SESSIONS) return null;
    const accuracyStdDev = standardDeviation(sessionAccuracies);
    const usual = mean(sessionAccuracies);
    const variation = usual > 0 ? (accuracyStdDev / usual) * 100 : 0;
    return {
      accuracyStdDev,
      coefficientOfVariation: variation,
      sessionAccuracies,
      level: variation < 10 ? 'high' : variation < 20 ? 'medium' : 'low',
    };
  }

  private recentTrend(): Trend {
    if (this.sessions.length < MIN_TREND_SESSIONS) return 'stable';
    const inOrder = [...this.sessions].sort((one, other) =>
      one.session_date < other.session_date ? -1 : one.session_date > other.session_date ? 1 : 0,
    );
    const half = Math.floor(inOrder.length / 2);
    const [older, newer] = [inOrder.slice(0, half), inOrder.slice(half)].map((sessions) => {
      const tally = new Tally();
      for (const { id } of sessions) {
        const { shots = 0, hits = 0 } = this.bySession.get(id) ?? {};
        tally.add(shots, hits);
      }
      return tally.accuracy;
    });
    return trendOf(newer! - older!, 3);
  }
}

function trendOf(change: number, limit: number): Trend {
  if (change > limit) return 'improving';
  return change < -limit ? 'declining' : 'stable';
}
