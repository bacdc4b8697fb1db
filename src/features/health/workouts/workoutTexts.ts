import type { TFunction } from 'i18next';
import { formatNumber } from '@/shared/formatNumber';
import type { HealthWorkout } from '../store/healthStoreTypes';

/** Of kilometres: "850 m" or "10.4 km". */
export const formatWorkoutDistance = (km: number, decimals: number) =>
  km < 1 ? `${formatNumber(Math.round(km * 1000))} m` : `${formatNumber(km, decimals)} km`;

/** As its user called it, else what it was; another app's own word for that stays. */
export const workoutName = (t: TFunction, { title, type }: HealthWorkout): string =>
  title ??
  t(`health.workouts.kinds.${type.toLowerCase().replaceAll(' ', '_')}`, { defaultValue: type });
