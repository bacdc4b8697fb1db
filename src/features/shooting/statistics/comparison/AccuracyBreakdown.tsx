import { useTranslation } from 'react-i18next';
import { formatPercent } from '@/shared/formatNumber';
import { Figures } from '@/ui/components/Figures';
import { StatsCard } from '@/ui/components/StatsCard';
import { useColors } from '@/ui/theme/ThemeProvider';
import { SHOOTING_TYPES, shootingTypeColor } from '../../components/TypeChips';
import type { PeriodShootingStats } from '../../model/stats/computePeriodStats';

/** How accurate the athlete was in each stance and in each type of session. */
export function AccuracyBreakdown({ figures }: { figures: PeriodShootingStats }) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <>
      <StatsCard title={t('stats.accuracyByStance')}>
        <Figures
          figures={(['prone', 'standing'] as const).map((stance) => ({
            label: t(`shooting.${stance}`),
            value: percentOrNone(figures[`${stance}Accuracy`]),
          }))}
        />
      </StatsCard>
      <StatsCard title={t('stats.accuracyByType')}>
        <Figures
          figures={SHOOTING_TYPES.map((type) => ({
            label: t(`shooting.types.${type}`),
            value: percentOrNone(figures[`${type}Accuracy`]),
            mark: shootingTypeColor(type, colors),
          }))}
        />
      </StatsCard>
    </>
  );
}

const percentOrNone = (accuracy: number | null) =>
  accuracy === null ? '-' : formatPercent(accuracy);
