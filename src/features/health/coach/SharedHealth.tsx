import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import type { Athlete } from '@/features/athletes/model/athlete';
import { athleteName } from '@/features/athletes/model/athleteName';
import { showDialog } from '@/shared/dialogs';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { useReadiness } from '../visible/useReadiness';
import { useVisibleHealth } from '../visible/useVisibleHealth';
import { useWhyNotAsked } from '../visible/useWhyNotAsked';
import { CoachHealthView } from './CoachHealthView';
import { buildCoachHealth } from './coachHealth';

/** On an athlete's page, for whoever sees only what is shared. */
export function SharedHealth({ athlete }: { athlete: Athlete }) {
  const { hasFullAccess } = useAthletePermissions(athlete.id);
  const hasConsent = useStore((state) => state.hasHealthConsent());
  return hasConsent && !hasFullAccess && <CoachsHealthView athlete={athlete} />;
}

function CoachsHealthView({ athlete }: { athlete: Athlete }) {
  const { t } = useTranslation();
  const { nights, metrics, flags } = useVisibleHealth(athlete.id);
  const { score } = useReadiness(athlete.id);
  const whyNotAsked = useWhyNotAsked(athlete.id);
  const diary = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athlete.id));
  const today = useToday();
  const health = useMemo(
    () => buildCoachHealth({ nights, metrics }, diary, score, today),
    [nights, metrics, diary, score, today],
  );
  const name = athleteName(athlete);
  const explain = () =>
    showDialog({
      title: t('health.coach.requestAccess'),
      message: t('health.coach.requestAccessInfo', { name }),
    });
  return (
    <CoachHealthView
      athleteId={athlete.id}
      athleteName={name}
      sharingSettings={flags}
      healthData={health}
      {...(whyNotAsked ? { whyNothing: t(whyNotAsked, { name }) } : { onRequestAccess: explain })}
    />
  );
}
