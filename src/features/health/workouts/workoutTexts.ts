import { formatNumber } from '@/shared/formatNumber';

/** Of kilometres: "850 m" or "10.4 km". */
export const formatWorkoutDistance = (km: number, decimals: number) =>
  km < 1 ? `${formatNumber(Math.round(km * 1000))} m` : `${formatNumber(km, decimals)} km`;
