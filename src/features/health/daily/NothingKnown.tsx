import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { Card } from '@/ui/components/Card';
import { HealthConsentRequest } from '../connect/HealthConsentRequest';
import { ownHealthAthleteId } from '../import/ownAthlete';
import { ALL_METRIC_TYPES } from '../model/fitnessMetric';
import { useIsOnlooker } from '../visible/useIsOnlooker';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { EmptyRecords } from './EmptyRecords';
import { GetStartedCard } from './GetStartedCard';

/** Why the page has nothing to show, and what helps; nothing where it has. */
export function NothingKnown({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { nights, metrics, hasConsent, flags, sees } = useVisibleHealth(athleteId);
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOnlooker = useIsOnlooker(athleteId);
  const isOwn = useStore(ownHealthAthleteId) === athleteId;
  const isConnected = useStore((state) => state.isHealthConnected());
  if (!hasConsent) {
    return (
      <Card>
        <HealthConsentRequest athleteId={athleteId} />
      </Card>
    );
  }
  if (nights.length > 0 || metrics.length > 0) return null;
  if (isOwn) return isConnected ? null : <GetStartedCard />;
  if (flags.share_recovery || sees('sleep') || ALL_METRIC_TYPES.some(sees)) return null;
  const name = athlete ? athleteName(athlete) : '';
  if (isOnlooker) return <EmptyRecords text={t('health.coach.viewedTeamDesc', { name })} />;
  if (!flags.share_training_load) {
    return <EmptyRecords text={t('health.coach.noSharedDataDesc', { name })} />;
  }
  return (
    <EmptyRecords
      text={t('health.coach.loadAloneDesc', { name })}
      action={{
        label: t('diary.diary'),
        onPress: () => navigation.navigate('AthleteDiary', { athleteId }),
      }}
    />
  );
}
