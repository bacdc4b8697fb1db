import IconDroplet from '@tabler/icons-react-native/IconDroplet';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconHeartbeat from '@tabler/icons-react-native/IconHeartbeat';
import IconLungs from '@tabler/icons-react-native/IconLungs';
import IconPercentage from '@tabler/icons-react-native/IconPercentage';
import IconScale from '@tabler/icons-react-native/IconScale';
import IconWalk from '@tabler/icons-react-native/IconWalk';
import IconWind from '@tabler/icons-react-native/IconWind';
import type { MetricType } from '../model/fitnessMetric';

export const metricIcons: Record<MetricType, typeof IconHeart> = {
  weight: IconScale,
  vo2max: IconLungs,
  resting_hr: IconHeart,
  hrv: IconHeartbeat,
  spo2: IconDroplet,
  respiratory_rate: IconWind,
  body_fat: IconPercentage,
  steps: IconWalk,
  active_energy: IconFlame,
};
