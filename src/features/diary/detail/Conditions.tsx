import { useTranslation } from 'react-i18next';
import { formatPercent, formatQuantity } from '@/shared/formatNumber';
import { useColors } from '@/ui/theme/ThemeProvider';
import { WeatherIcon } from '../icons/WeatherIcon';
import type { DiaryEntry } from '../model/diaryEntry';
import { DetailSection } from './DetailSection';
import { LabelledValues } from './LabelledValues';

export function Conditions({ entry }: { entry: DiaryEntry }) {
  const { t } = useTranslation();
  const colors = useColors();
  const { weather, temperature, humidity, wind_conditions: wind } = entry;
  if (!weather && temperature == null && humidity == null && !wind) return null;
  return (
    <DetailSection title={t('diary.conditions')}>
      <LabelledValues
        values={[
          !!weather && {
            label: t('diary.weather'),
            value: t(`diary.weatherOptions.${weather}`, { defaultValue: weather }),
            icon: <WeatherIcon weather={weather} color={colors.text} size={16} />,
          },
          temperature != null && {
            label: t('diary.temperature'),
            value: formatQuantity(temperature, '°C'),
          },
          humidity != null && { label: t('diary.humidity'), value: formatPercent(humidity) },
          !!wind && {
            label: t('diary.windConditions'),
            value: t(`diary.windOptions.${wind}`, { defaultValue: wind }),
          },
        ]}
      />
    </DetailSection>
  );
}
