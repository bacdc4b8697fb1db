import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconChartBar from '@tabler/icons-react-native/IconChartBar';
import IconDroplet from '@tabler/icons-react-native/IconDroplet';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconPercentage from '@tabler/icons-react-native/IconPercentage';
import IconScale from '@tabler/icons-react-native/IconScale';
import IconWalk from '@tabler/icons-react-native/IconWalk';
import IconWind from '@tabler/icons-react-native/IconWind';
import type { Palette } from '@/ui/theme/tokens';
import type { MetricType } from '../model/fitnessMetric';

const looks = {
  weight: { Icon: IconScale, color: 'info' },
  vo2max: { Icon: IconChartBar, color: 'success' },
  resting_hr: { Icon: IconHeart, color: 'error' },
  hrv: { Icon: IconBolt, color: 'warning' },
  spo2: { Icon: IconDroplet, color: 'info' },
  respiratory_rate: { Icon: IconWind, color: 'info' },
  body_fat: { Icon: IconPercentage, color: 'info' },
  steps: { Icon: IconWalk, color: 'success' },
  active_energy: { Icon: IconFlame, color: 'warning' },
} as const satisfies Record<MetricType, object>;

/** The icon and the colour of a measured value; a newer app may know more of them. */
export function metricLook(type: MetricType, colors: Palette) {
  const { Icon, color } = looks[type] ?? { Icon: IconHeart, color: 'textAccent' };
  return { Icon, color: colors[color] };
}

/** Nobody is to read that more weight is good news, or less of it. */
const betterSigns: Partial<Record<MetricType, '+' | '-'>> = {
  vo2max: '+',
  hrv: '+',
  resting_hr: '-',
};

/** By the sign that the written change has: what rounds to nothing is none. */
export function judgeChange(type: MetricType, change: string) {
  const better = betterSigns[type];
  const isChanged = better !== undefined && /^[+-]/.test(change);
  return {
    isBetter: isChanged && change.startsWith(better),
    isWorse: isChanged && !change.startsWith(better),
  };
}
