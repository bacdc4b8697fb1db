import { FilledIcon } from '@/ui/icons/IconFrame';
import type { DiaryWeather } from '../model/diaryEntry';
import { WEATHER_ICON_PATHS, WEATHER_ICON_VIEWBOX } from './iconPaths';

interface Props {
  weather: DiaryWeather;
  color: string;
  size?: number;
}

/** Nothing for a weather that only a newer app knows. */
export function WeatherIcon({ weather, color, size = 16 }: Props) {
  const shape = WEATHER_ICON_PATHS[weather];
  if (!shape) return null;
  return <FilledIcon color={color} size={size} viewBox={WEATHER_ICON_VIEWBOX} shape={shape} />;
}
