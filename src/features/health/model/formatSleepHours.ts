import { formatNumber } from '@/shared/formatNumber';
import { rounded } from '@/shared/rounded';

/** "7.4" for 7.35 on every screen: `formatNumber` alone would round some halves down. */
export const formatSleepHours = (hours: number) => formatNumber(rounded(hours, 10), 1);
