import IconBolt from '@tabler/icons-react-native/IconBolt';
import IconChartBar from '@tabler/icons-react-native/IconChartBar';
import IconFlame from '@tabler/icons-react-native/IconFlame';
import IconHeart from '@tabler/icons-react-native/IconHeart';
import IconHeartRateMonitor from '@tabler/icons-react-native/IconHeartRateMonitor';
import IconMoon from '@tabler/icons-react-native/IconMoon';
import IconScale from '@tabler/icons-react-native/IconScale';

/** What can be shared, by its icon and its text under "health.sharing". */
export const sharingLook = {
  share_sleep: { Icon: IconMoon, text: 'sleep' },
  share_recovery: { Icon: IconBolt, text: 'recovery' },
  share_hrv: { Icon: IconHeartRateMonitor, text: 'hrvDetails' },
  share_resting_hr: { Icon: IconHeart, text: 'restingHr' },
  share_weight: { Icon: IconScale, text: 'weight' },
  share_vo2max: { Icon: IconChartBar, text: 'vo2max' },
  share_training_load: { Icon: IconFlame, text: 'trainingLoad' },
} as const;
