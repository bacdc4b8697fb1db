import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { ShootingSelectionBar } from '@/features/shooting/components/ShootingSelectionBar';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { haptics } from '@/ui/haptics';
import type { SelectedSessions } from '../useSelectedSessions';

interface Props {
  athleteId: string;
  selection: SelectedSessions;
}

/** Leads from the picked sessions to their figures side by side. */
export function SessionSelectionBar({ athleteId, selection }: Props) {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { ids, areAllSelected, toggleAll, toggleMode } = selection;
  return (
    <ShootingSelectionBar
      count={ids.size}
      areAllSelected={areAllSelected}
      onToggleAll={toggleAll}
      onEnd={toggleMode}
    >
      <ActionButton
        label={t('stats.viewStats')}
        disabled={ids.size === 0}
        onPress={() => {
          haptics.medium();
          navigation.navigate('ShootingStatsComparison', { athleteId, sessionIds: [...ids] });
        }}
      />
    </ShootingSelectionBar>
  );
}
