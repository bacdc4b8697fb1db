import { type NavigationProp, useNavigation } from '@react-navigation/native';
import IconFlower from '@tabler/icons-react-native/IconFlower';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { grantConsent } from '@/features/account/consent/changeConsent';
import { confirm, showDialog } from '@/shared/dialogs';
import type { AthletesRoutes } from '@/shared/routes';
import { RowButton } from '@/ui/components/RowButton';
import { useOneAtATime } from '@/ui/hooks/useOneAtATime';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius } from '@/ui/theme/tokens';
import { useCycleAccess } from '../cycle/useCycleAccess';
import { isFemaleAthlete } from '../model/cycleAnalysis';

/** The way to her cycle, for nobody but those whose it is. */
export function CycleRow({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const access = useCycleAccess(athleteId);
  const { isBusy, run } = useOneAtATime();
  if (!isFemaleAthlete(athlete?.gender) || access === 'noAccess') return null;
  const open = () => navigation.navigate('FemaleCycle', { athleteId });
  const enable = async () => {
    if (!useStore.getState().isOnline) {
      return showDialog({
        title: t('common.offline'),
        message: t('common.offlineCannotPerformAction'),
      });
    }
    const isSure = await confirm({
      title: t('cycle.consentRequiredTitle'),
      message: t('cycle.consentRequiredMessage'),
      confirmText: t('cycle.enable'),
    });
    if (!isSure) return;
    const isGranted = await run(
      '[DailyHealthView] Failed to grant cycle_data consent:',
      'cycle.consentFailed',
      () => grantConsent('cycle_data', '[DailyHealthView]'),
    );
    if (isGranted && useStore.getState().hasCycleConsent()) open();
  };
  const isGranted = access === 'granted';
  const text = t(isGranted ? 'cycle.title' : 'cycle.enableTracking');
  const detail = t(isGranted ? 'cycle.trackDescription' : 'cycle.consentPrompt');
  return (
    <RowButton
      icon={<IconFlower size={24} color={colors.textAccent} />}
      label={`${text}, ${detail}`}
      {...{ text, detail, isBusy }}
      onPress={isGranted ? open : () => void enable()}
      style={{ gap: 12, borderRadius: borderRadius.lg, backgroundColor: colors.surface }}
    />
  );
}
