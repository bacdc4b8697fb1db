import IconHeart from '@tabler/icons-react-native/IconHeart';
import { useTranslation } from 'react-i18next';
import { useColors } from '@/ui/theme/ThemeProvider';
import { ConsentStep } from './ConsentStep';
import type { SetupStepProps } from './setupSteps';

export function HealthConsentStep(step: SetupStepProps) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <ConsentStep
      {...step}
      type="health_data"
      group="consent.healthData"
      icon={<IconHeart size={40} color={colors.textAccent} />}
      allowLabel={t('consent.allowHealthData')}
      collected={[
        'consent.healthData.sleepData',
        'consent.healthData.fitnessMetrics',
        'consent.healthData.workouts',
      ]}
      rights={['consent.healthData.withdrawAnytime', 'consent.healthData.dataDeleted']}
    />
  );
}
