import type { StatsChartSeries, StatsPoint } from '@/features/trainingload/model/statsChartSeries';
import type { TextKey } from '@/i18n/textKey';
import { chartColors } from '@/ui/theme/tokens';

type Value = Exclude<keyof StatsPoint, 'zones' | 'date' | 'dateFrom' | 'dateTo' | 'sessions'>;

interface Series {
  field: Value;
  color: string;
  /** A name of its own, where it is no text. */
  name: TextKey | 'HRV' | 'VO₂max';
  unit?: string;
  /** The values at the lower and the upper edge of the chart. */
  scale: (chart: StatsChartSeries) => [bottom: number, top: number];
  /** Some point has a value. */
  hasData: (chart: StatsChartSeries) => boolean;
  /** Only drawn while the user lets the app use health data. */
  isHealth?: true;
}

/** What two periods are compared by, in the order of the legend. */
export const statsSeries = {
  distance: {
    field: 'distance',
    color: '#F5C518',
    name: 'diary.distance',
    unit: 'km',
    scale: (chart) => [0, chart.maxDistance],
    hasData: () => true,
  },
  duration: {
    field: 'duration',
    color: '#FF6B4A',
    name: 'diary.duration',
    unit: 'min',
    scale: (chart) => [0, chart.maxDuration],
    hasData: () => true,
  },
  elevationGain: {
    field: 'elevationGain',
    color: '#A2845E',
    name: 'diary.elevation',
    unit: 'm',
    scale: (chart) => [0, chart.maxElevationGain],
    hasData: (chart) => chart.hasElevationGainData,
  },
  load: {
    field: 'load',
    color: '#FF9500',
    name: 'diary.stats.load',
    scale: (chart) => [0, chart.maxLoad],
    hasData: (chart) => chart.hasLoadData,
  },
  mood: {
    field: 'mood',
    color: '#34C759',
    name: 'diary.mood',
    scale: (chart) => [0, chart.maxMood],
    hasData: (chart) => chart.hasMoodData,
  },
  energy: {
    field: 'energy',
    color: '#5856D6',
    name: 'diary.energyLevel',
    scale: (chart) => [0, chart.maxEnergy],
    hasData: (chart) => chart.hasEnergyData,
  },
  temperature: {
    field: 'temperature',
    color: '#FF2D9E',
    name: 'diary.temperature',
    scale: (chart) => [chart.minTemperature, chart.maxTemperature],
    hasData: (chart) => chart.hasTemperatureData,
  },
  humidity: {
    field: 'humidity',
    color: chartColors.blue,
    name: 'diary.humidity',
    scale: (chart) => [0, chart.maxHumidity],
    hasData: (chart) => chart.hasHumidityData,
  },
  sleep: {
    field: 'sleepHours',
    color: '#AF52DE',
    name: 'health.sleep.title',
    scale: (chart) => [0, chart.maxSleepHours],
    hasData: (chart) => chart.hasSleepData,
    isHealth: true,
  },
  hrv: {
    field: 'hrv',
    color: chartColors.orange,
    name: 'HRV',
    scale: (chart) => [0, chart.maxHRV],
    hasData: (chart) => chart.hasHRVData,
    isHealth: true,
  },
  restingHR: {
    field: 'restingHR',
    color: '#FF3B30',
    name: 'health.metrics.restingHr',
    scale: (chart) => [chart.minRestingHR, chart.maxRestingHR],
    hasData: (chart) => chart.hasRestingHRData,
    isHealth: true,
  },
  vo2max: {
    field: 'vo2max',
    color: '#32D74B',
    name: 'VO₂max',
    scale: (chart) => [chart.minVO2max, chart.maxVO2max],
    hasData: (chart) => chart.hasVO2maxData,
    isHealth: true,
  },
  weight: {
    field: 'weight',
    color: '#30B0C7',
    name: 'health.metrics.weight',
    scale: (chart) => [chart.minWeight, chart.maxWeight],
    hasData: (chart) => chart.hasWeightData,
    isHealth: true,
  },
} as const satisfies Record<string, Series>;

export type SeriesKey = keyof typeof statsSeries;

export const seriesKeys = Object.keys(statsSeries) as SeriesKey[];

export const seriesOf = (key: SeriesKey): Series => statsSeries[key];

/** Of the chosen series, those on the chart. Without the consent no health line was ever offered. */
export const drawnSeries = (chosen: readonly SeriesKey[], chart: StatsChartSeries): SeriesKey[] =>
  seriesKeys.filter((key) => {
    const { isHealth, hasData } = seriesOf(key);
    return chosen.includes(key) && (!isHealth || hasData(chart));
  });
