import { formatPercent } from '@/shared/formatNumber';
import { accuracyOf, type ShotTotals } from './model/dryFireBoard';

/** In whole percent. What was never shot isn't 0 %. */
export const accuracyText = (totals: Pick<ShotTotals, 'hits' | 'shots'>) =>
  totals.shots > 0 ? formatPercent(accuracyOf(totals)) : '–';
