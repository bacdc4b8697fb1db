import { type RouteProp, useRoute } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { FormScreen } from '@/ui/components/FormScreen';
import { MeasuredMaxCard } from './MeasuredMaxCard';
import { useZoneForm } from './useZoneForm';
import { ZoneEditor } from './ZoneEditor';
import { pushLimit } from './zoneLimits';

export function HRZoneSettingsScreen() {
  const { t } = useTranslation();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'HRZoneSettings'>>().params;
  const { canEdit } = useAthletePermissions(athleteId);
  const zones = useZoneForm({ athleteId, moveLimit: pushLimit });
  const { athlete } = zones;
  if (!athlete) return <AthleteNotFound />;
  return (
    <FormScreen
      title={t('hrZones.title')}
      subtitle={athleteName(athlete)}
      form={zones}
      hidesSave={!canEdit || !zones.isChanged}
    >
      <ZoneEditor zones={zones} canEdit={canEdit}>
        {canEdit && <MeasuredMaxCard athlete={athlete} onAccept={zones.take} />}
      </ZoneEditor>
    </FormScreen>
  );
}
