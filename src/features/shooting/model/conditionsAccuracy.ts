import { groupBy } from '@/shared/groupBy';
import { type ShotTotals, sessionTotals } from './dryFireBoard';
import type { ShootingSession } from './shootingSession';
import type { Shot } from './shot';
import {
  KNOWN_WEATHER,
  type WeatherBucket,
  type WindBucket,
  weatherBucket,
  windBucket,
} from './weather';

/** Fewer say too little to be shown. */
export const MIN_BUCKET_SHOTS = 10;

export interface ConditionsBucket<Key extends string> {
  key: Key;
  shots: number;
  hits: number;
  /** Percent with one decimal. */
  accuracy: number;
}

interface Buckets<Key extends string> {
  visible: ConditionsBucket<Key>[];
  hidden: ConditionsBucket<Key>[];
}

export interface ConditionsAccuracy {
  wind: Buckets<WindBucket>;
  weather: Buckets<WeatherBucket>;
  totalShots: number;
}

const windKeys: readonly WindBucket[] = ['calm', 'moderate', 'strong'];
const weatherKeys: readonly WeatherBucket[] = [...KNOWN_WEATHER, 'other'];

/** Over exactly these sessions; shots of others may be among the shots. */
export function computeConditionsAccuracy(
  sessions: readonly ShootingSession[],
  shots: readonly Shot[],
): ConditionsAccuracy {
  const live = shots.filter(({ deleted_at }) => !deleted_at);
  const shotsOf = groupBy(live, ({ shooting_session_id }) => shooting_session_id);
  const judged = sessions.map((session) => ({
    wind: windBucket(session.wind),
    weather: weatherBucket(session.weather_conditions),
    totals: sessionTotals(session, shotsOf.get(session.id) ?? []),
  }));
  return {
    wind: toBuckets(windKeys, judged, ({ wind }) => wind),
    weather: toBuckets(weatherKeys, judged, ({ weather }) => weather),
    totalShots: judged.reduce((sum, { totals }) => sum + totals.shots, 0),
  };
}

function toBuckets<Key extends string, Judged extends { totals: ShotTotals }>(
  keys: readonly Key[],
  judged: readonly Judged[],
  keyOf: (session: Judged) => Key,
): Buckets<Key> {
  const buckets = keys.flatMap((key) => {
    const totals = judged.filter((session) => keyOf(session) === key).map((one) => one.totals);
    const shots = totals.reduce((sum, total) => sum + total.shots, 0);
    const hits = totals.reduce((sum, total) => sum + total.hits, 0);
    if (shots === 0) return [];
    return { key, shots, hits, accuracy: Math.round((hits * 1000) / shots) / 10 };
  });
  return {
    visible: buckets.filter(({ shots }) => shots >= MIN_BUCKET_SHOTS),
    hidden: buckets.filter(({ shots }) => shots < MIN_BUCKET_SHOTS),
  };
}
