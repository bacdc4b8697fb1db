import { formatQuantity } from '@/shared/formatNumber';
import type { WeatherBlob } from './shootingSession';

/** The words that statistics understand. Older sessions may hold any other. */
export const KNOWN_WEATHER = ['sunny', 'cloudy', 'rain', 'snow'] as const;

export type WeatherCondition = (typeof KNOWN_WEATHER)[number];

export interface WeatherValue {
  /** Degrees Celsius. */
  temperature: number | null;
  conditions: WeatherCondition | null;
}

const LOWEST_TEMPERATURE = -30;
const HIGHEST_TEMPERATURE = 40;

export function steppedTemperature(temperature: number | null, step: number): number {
  return Math.min(HIGHEST_TEMPERATURE, Math.max(LOWEST_TEMPERATURE, (temperature ?? 0) + step));
}

export type WeatherBucket = WeatherCondition | 'other';
export type WindBucket = 'calm' | 'moderate' | 'strong';

/** Largest wind of each bucket, whichever side it comes from. */
export const WIND_CALM_MAX = 2;
export const WIND_MODERATE_MAX = 6;

type MaybeText = WeatherBlob | null | undefined;

interface StoredWeather {
  /** An older session's own words. */
  isPhrase: boolean;
  conditions: string;
  temperature: number | null;
}

function readWeather(stored: MaybeText): StoredWeather {
  const text = stored?.trim() ?? '';
  if (!text.startsWith('{')) return { isPhrase: true, conditions: text, temperature: null };
  const { conditions, temperature } = parseObject(text);
  return {
    isPhrase: false,
    conditions: typeof conditions === 'string' ? conditions.trim() : '',
    temperature: finiteOrNull(temperature),
  };
}

/** Nothing when the text can't be read. */
function parseObject(text: string): Record<string, unknown> {
  try {
    return JSON.parse(text);
  } catch {
    return {};
  }
}

const finiteOrNull = (value: unknown) =>
  typeof value === 'number' && Number.isFinite(value) ? value : null;

export function parseWeatherCondition(stored: MaybeText): WeatherCondition | null {
  const word = readWeather(stored).conditions.toLowerCase();
  return KNOWN_WEATHER.find((known) => known === word) ?? null;
}

/** Older sessions keep the temperature in a field of its own; it stands in where the text has none. */
export function parseWeatherBlob(
  stored: MaybeText,
  olderTemperature?: number | null,
): WeatherValue | null {
  const temperature = readWeather(stored).temperature ?? finiteOrNull(olderTemperature);
  const conditions = parseWeatherCondition(stored);
  return temperature === null && conditions === null ? null : { temperature, conditions };
}

/** "Snow, -5°C". An older session's own words stay as they are. */
export function describeWeather(
  stored: MaybeText,
  nameOf: (condition: WeatherCondition) => string = withCapital,
): string | null {
  const { isPhrase, conditions, temperature } = readWeather(stored);
  const known = parseWeatherCondition(stored);
  const written = withCapital(isPhrase ? conditions : conditions.toLowerCase());
  const parts = [
    known && written === withCapital(known) ? nameOf(known) : written,
    temperature === null ? '' : formatQuantity(temperature, '°C'),
  ];
  return parts.filter(Boolean).join(', ') || null;
}

const withCapital = (text: string) => text.charAt(0).toUpperCase() + text.slice(1);

export function weatherBucket(stored: MaybeText): WeatherBucket {
  return parseWeatherCondition(stored) ?? 'other';
}

export function windBucket(wind: number | null | undefined): WindBucket {
  const strength = Math.abs(wind ?? 0);
  if (strength <= WIND_CALM_MAX) return 'calm';
  return strength <= WIND_MODERATE_MAX ? 'moderate' : 'strong';
}
