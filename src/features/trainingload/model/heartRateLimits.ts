import { toDateString } from '@/shared/days';
import { rounded } from '@/shared/rounded';
import type { Zone } from './heartRateZones';
import type { HrZoneSettings } from './hrZoneSettings';

// The heart rates at which an athlete's zones end, all in beats per minute.

/** Of somebody whose age isn't known. */
export const DEFAULT_MAX_HR = 200;
const MIN_AGE = 5;
const MAX_AGE = 120;

/** Percent of the maximum. */
const LIMITS = { zone1Max: 60, zone2Max: 70, zone3Max: 80, zone4Max: 90 };

/** The highest rate that still belongs to the zone; zone 5 is everything above the fourth. */
export type ZoneThresholds = Record<keyof typeof LIMITS, number>;

type BirthDate = string | null | undefined;
type Settings = HrZoneSettings | null | undefined;

/** As the age predicts it; null without a credible birth date. */
export function calculateMaxHR(birthDate: BirthDate, now = new Date()): number | null {
  const today = toDateString(now);
  const born = birthDate?.slice(0, 10) ?? '';
  if (Number.isNaN(Date.parse(born))) return null;
  const hadBirthday = today.slice(5) >= born.slice(5);
  const age = Number(today.slice(0, 4)) - Number(born.slice(0, 4)) - (hadBirthday ? 0 : 1);
  // In tenths, since 0.7 has no exact binary value.
  return age >= MIN_AGE && age <= MAX_AGE ? rounded((2080 - 7 * age) / 10) : null;
}

/** What was entered or measured counts before what the age predicts. */
export function getEffectiveMaxHR(birthDate: BirthDate, settings: Settings): number {
  const isOwn = settings && settings.max_hr_source !== 'age';
  return (isOwn && settings.manual_max_hr) || calculateMaxHR(birthDate) || DEFAULT_MAX_HR;
}

export function calculateZoneThresholdsFromMaxHR(maxHR: number): ZoneThresholds {
  const limit = (name: keyof ZoneThresholds) => rounded((maxHR * LIMITS[name]) / 100);
  return {
    zone1Max: limit('zone1Max'),
    zone2Max: limit('zone2Max'),
    zone3Max: limit('zone3Max'),
    zone4Max: limit('zone4Max'),
  };
}

/** The limits as an athlete's settings store them. */
export function zoneFieldsFor(maxHR: number) {
  const { zone1Max, zone2Max, zone3Max, zone4Max } = calculateZoneThresholdsFromMaxHR(maxHR);
  return {
    zone1_max: zone1Max,
    zone2_max: zone2Max,
    zone3_max: zone3Max,
    zone4_max: zone4Max,
  };
}

/** What an athlete who never set zones starts from. */
export function getPersonalizedDefaultSettings(birthDate: BirthDate): HrZoneSettings {
  const maxHR = calculateMaxHR(birthDate) ?? DEFAULT_MAX_HR;
  return { max_hr_source: 'age', manual_max_hr: null, ...zoneFieldsFor(maxHR) };
}

/** Of an athlete whose age isn't known. */
export const DEFAULT_HR_ZONE_SETTINGS = getPersonalizedDefaultSettings(null);

export function getZoneThresholds(settings: Settings): ZoneThresholds {
  if (!settings) return calculateZoneThresholdsFromMaxHR(DEFAULT_MAX_HR);
  const { zone1_max, zone2_max, zone3_max, zone4_max } = settings;
  return { zone1Max: zone1_max, zone2Max: zone2_max, zone3Max: zone3_max, zone4Max: zone4_max };
}

/** Without settings by the limits of `DEFAULT_MAX_HR`. */
export function hrToZone(heartRate: number, settings: Settings): Zone {
  const { zone1Max, zone2Max, zone3Max, zone4Max } = getZoneThresholds(settings);
  if (heartRate <= zone1Max) return 1;
  if (heartRate <= zone2Max) return 2;
  if (heartRate <= zone3Max) return 3;
  return heartRate <= zone4Max ? 4 : 5;
}
