import { formatNumber } from '@/shared/formatNumber';

/** One decimal place, and none where it would be a zero. */
const formatIn = (unit: string) => (value: unknown) =>
  Number.isFinite(value)
    ? `${formatNumber(Math.round((value as number) * 10) / 10)} ${unit}`
    : null;

export const formatWeight = formatIn('kg');
export const formatHeight = formatIn('cm');
