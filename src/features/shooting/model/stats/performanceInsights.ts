import type { TextKey } from '@/i18n/textKey';
import { mean } from '@/shared/mean';
import type {
  ConsistencyAnalysis,
  ShotPositionEntry,
  StanceAnalysisEntry,
  WeatherConditionEntry,
} from './PerformanceFigures';
import { type Finding, type ShootingInsight, toInsights } from './shootingInsight';

/** Fewer shots of a stance or a place say nothing. */
const MIN_SHOTS = 10;
const MIN_WEATHER_SESSIONS = 3;

const oneDecimal = (value: number) => value.toFixed(1);

export function generateInsights(
  stances: readonly StanceAnalysisEntry[],
  positions: readonly ShotPositionEntry[],
  weather: readonly WeatherConditionEntry[],
  consistency: ConsistencyAnalysis | null,
): ShootingInsight[] {
  const findings = [
    ...aboutStances(stances),
    ...aboutWeakShot(positions, 5, 'stats.insights.fifthShotSyndrome'),
    ...aboutWeakShot(positions, 1, 'stats.insights.slowStart'),
    ...aboutStrongestShot(positions),
    ...aboutWeather(weather),
    ...aboutImprovingShots(positions),
    ...aboutConsistency(consistency),
  ];
  return toInsights(findings, 'insight');
}

function aboutStances(stances: readonly StanceAnalysisEntry[]): Finding[] {
  if (stances.length < 2 || stances.some(({ total }) => total < MIN_SHOTS)) return [];
  const [weaker, stronger] = [...stances].sort((one, other) => one.accuracy - other.accuracy);
  const { stance, accuracy } = weaker!;
  const diff = stronger!.accuracy - accuracy;
  if (diff <= 15) return [];
  return [
    {
      titleKey: `stats.insights.${stance}NeedsWork`,
      type: 'weakness',
      severity: 'high',
      params: { accuracy: oneDecimal(accuracy), diff: oneDecimal(diff) },
      data: { stance, accuracy, comparison: stronger!.accuracy },
    },
  ];
}

function aboutWeakShot(
  positions: readonly ShotPositionEntry[],
  shotPosition: number,
  titleKey: TextKey,
): Finding[] {
  const shot = positions.find(({ position }) => position === shotPosition);
  if (!shot || shot.total < MIN_SHOTS) return [];
  const others = positions.filter((other) => other !== shot && other.total > 0);
  const comparison = mean(others.map(({ accuracy }) => accuracy));
  const { accuracy } = shot;
  if (comparison - accuracy <= 10) return [];
  return [
    {
      titleKey,
      type: 'weakness',
      severity: 'medium',
      params: { accuracy: oneDecimal(accuracy) },
      data: { shotPosition, accuracy, comparison },
    },
  ];
}

const ordinals = ['th', 'st', 'nd', 'rd'];

function aboutStrongestShot(positions: readonly ShotPositionEntry[]): Finding[] {
  const [strongest] = positions
    .filter(({ total }) => total >= MIN_SHOTS)
    .sort((one, other) => other.accuracy - one.accuracy);
  if (!strongest || strongest.accuracy < 80) return [];
  const { position, accuracy } = strongest;
  return [
    {
      titleKey: 'stats.insights.strongShot',
      type: 'strength',
      severity: 'low',
      // Only the English texts have the ordinal.
      params: { position, ordinal: ordinals[position] ?? 'th', accuracy: oneDecimal(accuracy) },
      data: { shotPosition: position, accuracy },
    },
  ];
}

function aboutWeather(weather: readonly WeatherConditionEntry[]): Finding[] {
  const judged = weather
    .filter(
      ({ condition, sessionCount, shots }) =>
        condition !== 'unknown' && sessionCount >= MIN_WEATHER_SESSIONS && shots > 0,
    )
    .sort((one, other) => other.avgAccuracy - one.avgAccuracy);
  const [best] = judged;
  const worst = judged.find(({ avgAccuracy }) => avgAccuracy === judged.at(-1)!.avgAccuracy);
  if (!best || !worst || best.avgAccuracy - worst.avgAccuracy <= 10) return [];
  return [
    {
      titleKey: 'stats.insights.weatherSensitivity',
      type: 'suggestion',
      severity: 'low',
      params: {
        bestWeather: best.condition,
        bestAccuracy: oneDecimal(best.avgAccuracy),
        worstWeather: worst.condition,
        worstAccuracy: oneDecimal(worst.avgAccuracy),
      },
      data: { weather: worst.condition },
    },
  ];
}

function aboutImprovingShots(positions: readonly ShotPositionEntry[]): Finding[] {
  const improving = positions.filter(
    ({ trend, total }) => trend === 'improving' && total >= MIN_SHOTS,
  );
  if (improving.length === 0) return [];
  const params = { positions: improving.map(({ position }) => position).join(', ') };
  return [{ titleKey: 'stats.insights.improvingShots', type: 'trend', severity: 'low', params }];
}

function aboutConsistency(consistency: ConsistencyAnalysis | null): Finding[] {
  if (!consistency || consistency.level === 'medium') return [];
  const { coefficientOfVariation, accuracyStdDev, level } = consistency;
  const cv = oneDecimal(coefficientOfVariation);
  const data = { consistency: coefficientOfVariation };
  return level === 'high'
    ? [
        {
          titleKey: 'stats.insights.highConsistency',
          type: 'consistency',
          severity: 'low',
          params: { cv },
          data,
        },
      ]
    : [
        {
          titleKey: 'stats.insights.lowConsistency',
          type: 'consistency',
          severity: 'high',
          params: { cv, stdDev: oneDecimal(accuracyStdDev) },
          data,
        },
      ];
}
