import type { Palette } from '@/ui/theme/tokens';
import type { ActivityType } from '../model/diaryActivity';
import type { EntryType } from '../model/diaryEntry';

export const activityTypeColors: Record<ActivityType, string> = {
  running: '#FF6B35',
  skiing: '#4ECDC4',
  cycling: '#FFE66D',
  shooting: '#FF6B6B',
  strength: '#C44569',
  swimming: '#3498db',
  walking: '#8BC34A',
  scooter: '#9C27B0',
  roller_skiing: '#00BCD4',
  rest: '#7986CB',
  other: '#90A4AE',
};

export function getActivityTypeColor(type: ActivityType, colors: Palette): string {
  return activityTypeColors[type] ?? colors.primary;
}

export function getEntryTypeColors(colors: Palette): Record<EntryType, string> {
  return {
    training: '#00BCD4',
    race: colors.error,
    rest_day: colors.textSecondary,
    pre_competition: colors.warning,
    post_competition: colors.success,
    note: colors.info,
    daily_check_in: '#8B5CF6',
  };
}

export function getEntryTypeColor(type: EntryType, colors: Palette): string {
  return getEntryTypeColors(colors)[type] ?? colors.textSecondary;
}

/** Of an effort from 1 to 10. The buttons to choose one have a finer scale. */
export function getIntensityColor(rpe: number): string {
  if (rpe <= 3) return '#4CAF50';
  return rpe <= 6 ? '#FFC107' : '#F44336';
}

/** Of a mood or an energy from 1 to 5. */
export function getRatingColor(rating: number, colors: Palette): string {
  if (rating <= 2) return colors.error;
  return rating <= 3 ? colors.warning : colors.success;
}
