import { FilledIcon } from '@/ui/icons/IconFrame';
import type { DiaryWeather } from '../model/diaryEntry';
import { ICON_GRID } from './ActivityTypeIcon';
import { WEATHER_ICON_PATHS } from './iconPaths';

interface Props {
  weather: DiaryWeather;
  color: string;
  size?: number;
}

/** Nothing for a weather that only a newer app knows. */
export function WeatherIcon({ weather, color, size = 16 }: Props) {
  const shape = WEATHER_ICON_PATHS[weather];
  return shape ? <FilledIcon color={color} size={size} gridSize={ICON_GRID} shape={shape} /> : null;
}
