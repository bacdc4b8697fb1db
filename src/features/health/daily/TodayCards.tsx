import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { StyleSheet, View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { spacing } from '@/ui/theme/tokens';
import { WellnessCheckInModal } from '../checkin/WellnessCheckInModal';
import { HealthOverviewStrip } from '../components/HealthOverviewStrip';
import { IllnessSignalCard } from '../components/IllnessSignalCard';
import { RecoveryScoreCard } from '../components/RecoveryScoreCard';
import { WellnessSummaryCard } from '../components/WellnessSummaryCard';
import { useReadiness } from '../visible/useReadiness';
import { useVisibleHealth } from '../visible/useVisibleHealth';

interface Props {
  athleteId: string;
  isWide: boolean;
}

/** How ready the athlete is, with the reasons, and how they feel. */
export function TodayCards({ athleteId, isWide }: Props) {
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { sees, canEdit, flags } = useVisibleHealth(athleteId);
  const { score, input, values, history } = useReadiness(athleteId);
  const [isCheckInOpen, setIsCheckInOpen] = useState(false);
  const openMetrics = (initialMetricType: 'hrv' | 'resting_hr') =>
    navigation.navigate('FitnessMetrics', { athleteId, initialMetricType });
  return (
    <>
      {score && (
        <HealthOverviewStrip
          score={score}
          input={values}
          tsb={flags.share_training_load ? (history.at(-1)?.tsb ?? null) : undefined}
          sees={sees}
          onPressSleep={() => navigation.navigate('SleepHistory', { athleteId })}
          onPressHrv={() => openMetrics('hrv')}
          onPressRestingHr={() => openMetrics('resting_hr')}
        />
      )}
      {score && <IllnessSignalCard athleteId={athleteId} />}
      {(score || canEdit) && (
        <View style={isWide ? styles.row : styles.column}>
          {score && (
            <RecoveryScoreCard
              compact
              athleteId={athleteId}
              score={score}
              input={input}
              style={isWide && styles.half}
            />
          )}
          {canEdit && (
            <WellnessSummaryCard
              athleteId={athleteId}
              onLog={() => setIsCheckInOpen(true)}
              style={isWide && styles.half}
            />
          )}
        </View>
      )}
      {isCheckInOpen && (
        <WellnessCheckInModal athleteId={athleteId} onClose={() => setIsCheckInOpen(false)} />
      )}
    </>
  );
}

const styles = StyleSheet.create({
  column: { gap: spacing.md },
  row: { flexDirection: 'row', gap: spacing.md },
  half: { flex: 1, minWidth: 0 },
});
