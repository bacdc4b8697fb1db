import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { formatDate } from '@/shared/dateFormat';
import type { AthletesRoutes } from '@/shared/routes';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useToday } from '@/ui/hooks/useToday';
import { DailyHealthView } from './DailyHealthView';
import { HealthSettingsButton } from './HealthSettingsButton';

/** How ready an athlete is today, and why. */
export function DailyScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'Daily'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOwn = useIsOwnProfile(athleteId);
  const date = formatDate(useToday());
  if (!athlete) return <AthleteNotFound />;
  return (
    <ScreenFrame
      athleteId={athleteId}
      title={t('health.daily.title')}
      subtitle={isOwn ? date : `${athleteName(athlete)} · ${date}`}
      onBack={navigation.goBack}
      actions={<HealthSettingsButton athleteId={athleteId} />}
    >
      <DailyHealthView key={athleteId} athleteId={athleteId} />
    </ScreenFrame>
  );
}
