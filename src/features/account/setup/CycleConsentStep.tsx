import IconFlower from '@tabler/icons-react-native/IconFlower';
import { useTranslation } from 'react-i18next';
import { useColors } from '@/ui/theme/ThemeProvider';
import { ConsentStep } from './ConsentStep';
import type { SetupStepProps } from './setupSteps';

export function CycleConsentStep(step: SetupStepProps) {
  const { t } = useTranslation();
  const colors = useColors();
  return (
    <ConsentStep
      {...step}
      type="cycle_data"
      group="consent.cycleData"
      icon={<IconFlower size={40} color={colors.textAccent} />}
      allowLabel={t('consent.allowCycleData')}
      collected={[
        'consent.cycleData.periodDates',
        'consent.cycleData.bbtReadings',
        'consent.cycleData.cyclePhases',
      ]}
      notice="consent.cycleData.sensitiveDataNotice"
      rights={[
        'consent.cycleData.withdrawAnytime',
        'consent.cycleData.dataDeleted',
        'consent.cycleData.neverShared',
      ]}
    />
  );
}
