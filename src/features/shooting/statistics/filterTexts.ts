import type { TFunction } from 'i18next';
import type { StatsFilter } from '../model/stats/athleteStats';
import { activeSessionTypes } from '../model/stats/sessionTypes';

export const periodTexts = {
  '1month': 'stats.oneMonth',
  '3months': 'stats.threeMonths',
  '6months': 'stats.sixMonths',
  '1year': 'stats.oneYear',
  '3years': 'stats.threeYears',
  all: 'common.all',
} as const;

export const stanceTexts = {
  both: 'stats.bothStances',
  prone: 'shooting.prone',
  standing: 'shooting.standing',
} as const;

/** "Race + Training · Both · 6 Months" */
export function describeFilter(t: TFunction, { period, types, stance }: StatsFilter): string {
  return t('stats.activeFilter', {
    types: activeSessionTypes(types)
      .map((type) => t(`shooting.types.${type}`))
      .join(' + '),
    stance: t(stanceTexts[stance]),
    period: t(periodTexts[period]),
  });
}
