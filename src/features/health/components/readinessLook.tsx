import IconAlertTriangle from '@tabler/icons-react-native/IconAlertTriangle';
import IconCircleCheck from '@tabler/icons-react-native/IconCircleCheck';
import IconCircleX from '@tabler/icons-react-native/IconCircleX';
import { type Palette, readableOn } from '@/ui/theme/tokens';
import type { Recommendation, RecoveryLevel } from '../model/recoveryScore';

/** Of icons, rings and tints. */
export function levelColor(level: RecoveryLevel | null, colors: Palette): string {
  if (!level) return colors.textSecondary;
  return {
    excellent: colors.success,
    good: '#4CAF50',
    moderate: colors.warning,
    low: '#FF9800',
    poor: colors.error,
  }[level];
}

/** The same for words and figures. */
export const levelTextColor = (level: RecoveryLevel | null, colors: Palette): string =>
  readableOn(colors.surfaceLight, levelColor(level, colors));

export const RECOMMENDATION_ICONS: Record<Recommendation, typeof IconCircleCheck> = {
  high_intensity: IconCircleCheck,
  moderate_training: IconCircleCheck,
  light_training: IconAlertTriangle,
  active_recovery: IconAlertTriangle,
  rest: IconCircleX,
};
