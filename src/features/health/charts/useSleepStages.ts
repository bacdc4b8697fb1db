import { useTranslation } from 'react-i18next';
import { useColors } from '@/ui/theme/ThemeProvider';
import { SLEEP_STAGE_KEYS, type SleepStage, sleepStageColors } from '../model/sleepStatistics';

/** In their order, with the names and colours that all pictures of them share. */
export function useSleepStages(): { stage: SleepStage; name: string; color: string }[] {
  const { t } = useTranslation();
  const colors = sleepStageColors(useColors().warning);
  return SLEEP_STAGE_KEYS.map((stage) => ({
    stage,
    name: t(`health.sleep.stages.${stage}`),
    color: colors[stage],
  }));
}
