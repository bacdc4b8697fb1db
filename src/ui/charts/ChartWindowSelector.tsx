import { useTranslation } from 'react-i18next';
import { StatsChip, StatsChips } from '@/ui/components/StatsChip';

export interface ChartWindows {
  /** Days. */
  value: number;
  options: readonly number[];
  /** Also for the window that is shown already. */
  onChange: (days: number) => void;
}

/** How many days a chart goes back. */
export function ChartWindowSelector({ value, options, onChange }: ChartWindows) {
  const { t } = useTranslation();
  return (
    <StatsChips role="tablist">
      {options.map((days) => (
        <StatsChip
          key={days}
          isTab
          text={t('health.chart.windowDays', { count: days })}
          isOn={days === value}
          onPress={() => onChange(days)}
        />
      ))}
    </StatsChips>
  );
}
