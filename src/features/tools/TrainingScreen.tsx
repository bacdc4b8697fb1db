import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconStopwatch from '@tabler/icons-react-native/IconStopwatch';
import IconVideo from '@tabler/icons-react-native/IconVideo';
import { useTranslation } from 'react-i18next';
import type { ScreenRoutes } from '@/app/shared/routes';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { TrainingItem } from './TrainingItem';

/** The ways to the tools for the range and the track. */
export function TrainingScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  return (
    <ScreenFrame needsNoRecords scrolls title={t('training.title')} onBack={navigation.goBack}>
      <TrainingItem
        Icon={IconStopwatch}
        title={t('training.stopwatch')}
        description={t('training.stopwatchDescription')}
        onPress={() => navigation.navigate('Stopwatch')}
      />
      <TrainingItem
        Icon={IconVideo}
        title={t('training.videoAnalyzer')}
        description={t('training.videoAnalyzerDescription')}
        onPress={() => navigation.navigate('VideoAnalyzer')}
      />
    </ScreenFrame>
  );
}
