import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconClock from '@tabler/icons-react-native/IconClock';
import IconEye from '@tabler/icons-react-native/IconEye';
import IconStopwatch from '@tabler/icons-react-native/IconStopwatch';
import IconVideo from '@tabler/icons-react-native/IconVideo';
import { useTranslation } from 'react-i18next';
import { RifleIcon } from '@/features/equipment/components/equipmentTypeIcons';
import { sounds } from '@/platform/sounds';
import type { ScreenRoutes } from '@/shared/routes';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { PanelIcon } from '@/ui/icons/deviceIcons';
import { TrainingItem } from './TrainingItem';

/** The ways to the tools for the range and the track. */
export function TrainingScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const openSounding = (screen: 'Clock' | 'DryFiring') => {
    // A browser lets only a press begin with sounds.
    sounds.prepare();
    navigation.navigate(screen);
  };
  return (
    <ScreenFrame needsNoRecords scrolls title={t('training.title')} onBack={navigation.goBack}>
      <TrainingItem
        Icon={IconClock}
        title={t('training.clock')}
        description={t('training.clockDescription')}
        onPress={() => openSounding('Clock')}
      />
      <TrainingItem
        Icon={IconStopwatch}
        title={t('training.stopwatch')}
        description={t('training.stopwatchDescription')}
        onPress={() => navigation.navigate('Stopwatch')}
      />
      <TrainingItem
        Icon={PanelIcon}
        title={t('training.liveEvent')}
        description={t('training.liveEventDescription')}
        onPress={() => navigation.navigate('LiveEvent')}
      />
      <TrainingItem
        Icon={IconVideo}
        title={t('training.videoAnalyzer')}
        description={t('training.videoAnalyzerDescription')}
        onPress={() => navigation.navigate('VideoAnalyzer')}
      />
      <TrainingItem
        Icon={RifleIcon}
        title={t('training.dryFiring')}
        description={t('training.dryFiringDescription')}
        onPress={() => openSounding('DryFiring')}
      />
      <TrainingItem
        Icon={IconEye}
        title={t('training.tracking')}
        description={t('training.trackingDescription')}
        onPress={() => navigation.navigate('TrackingTraining')}
      />
    </ScreenFrame>
  );
}
