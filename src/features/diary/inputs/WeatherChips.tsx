import { useTranslation } from 'react-i18next';
import { IconChips } from '@/ui/components/IconChips';
import { useRevocableChoice } from '@/ui/hooks/useRevocableChoice';
import { WEATHER_ICON_PATHS } from '../icons/iconPaths';
import { WeatherIcon } from '../icons/WeatherIcon';
import type { DiaryWeather } from '../model/diaryEntry';

interface Props {
  value: DiaryWeather | null | undefined;
  /** Null when the chosen one is pressed again. */
  onChange: (weather: DiaryWeather | null) => void;
  /** Each chip's begins with it, and ends with its weather. */
  testID?: string;
}

const weathers = Object.keys(WEATHER_ICON_PATHS) as DiaryWeather[];

export function WeatherChips({ value, onChange, testID }: Props) {
  const { t } = useTranslation();
  const choose = useRevocableChoice(value, onChange);
  return (
    <IconChips
      label={t('diary.weather')}
      options={weathers.map((weather) => ({
        key: weather,
        label: t(`diary.weatherOptions.${weather}`),
        icon: (color) => <WeatherIcon weather={weather} color={color} />,
      }))}
      value={value}
      onPress={choose}
      testID={testID}
    />
  );
}
