import { type RouteProp, useIsFocused, useNavigation, useRoute } from '@react-navigation/native';
import { useEffect, useRef, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { AthleteNotFound } from '@/features/athletes/components/AthleteNotFound';
import { athleteName } from '@/features/athletes/model/athleteName';
import { useIsOwnProfile } from '@/features/athletes/useIsOwnProfile';
import { showDialog } from '@/shared/dialogs';
import { logger } from '@/shared/logger';
import type { ScreenRoutes } from '@/shared/routes';
import { FLOATING_BUTTON_CLEARANCE, FloatingButton } from '@/ui/components/FloatingButton';
import { RefreshableScrollView } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useMeasuredWidth } from '@/ui/hooks/useMeasuredWidth';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { spacing } from '@/ui/theme/tokens';
import { MedicalDisclaimerBanner } from '../components/MedicalDisclaimerBanner';
import { isFemaleAthlete } from '../model/cycleAnalysis';
import type { FemaleCycle } from '../model/femaleCycle';
import { repairCycles } from './commands';
import { AddBbtModal, LogPeriodModal } from './components';
import { misfits } from './model/fittedCycles';
import { CurrentCycleCard } from './overview/CurrentCycleCard';
import { CycleStatisticsCard } from './overview/CycleStatisticsCard';
import { PhaseSharingCard } from './overview/PhaseSharingCard';
import { PredictionsCard } from './overview/PredictionsCard';
import { PrivacyNote } from './overview/PrivacyNote';
import { RecentCyclesCard } from './overview/RecentCyclesCard';
import { TemperatureCard } from './overview/TemperatureCard';
import { useCycleAccess } from './useCycleAccess';
import { useCycleOverview } from './useCycleOverview';

/** An athlete's cycle: where she is in it, what comes next, and who may know. */
export function FemaleCycleScreen() {
  const { t } = useTranslation();
  const { goBack } = useNavigation();
  const { athleteId } = useRoute<RouteProp<ScreenRoutes, 'FemaleCycle'>>().params;
  const athlete = useStore((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  const isOwn = useIsOwnProfile(athleteId);
  const access = useCycleAccess(athleteId);
  if (!athlete) return <AthleteNotFound />;
  const problem = isFemaleAthlete(athlete.gender) ? access : 'femaleOnly';
  return (
    <ScreenFrame
      athleteId={athleteId}
      title={t('cycle.title')}
      subtitle={isOwn ? undefined : athleteName(athlete)}
      onBack={goBack}
    >
      {problem === 'granted' ? <Cycle athleteId={athleteId} /> : <Refusal problem={problem} />}
    </ScreenFrame>
  );
}

/** Says once why there is nothing to see, and leads back. */
function Refusal({ problem }: { problem: 'femaleOnly' | 'noConsent' | 'noAccess' }) {
  const { t } = useTranslation();
  const navigation = useNavigation();
  const isFocused = useIsFocused();
  const hasTold = useRef(false);
  useEffect(() => {
    if (!isFocused || hasTold.current) return;
    hasTold.current = true;
    showDialog({
      title: t(problem === 'femaleOnly' ? 'common.error' : 'common.accessDenied'),
      message: t(`cycle.errors.${problem}`),
      buttons: [
        { text: t('common.ok'), onPress: () => navigation.isFocused() && navigation.goBack() },
      ],
    });
  }, [isFocused, problem, t, navigation]);
  return null;
}

/** From here on two cards stand side by side. */
const WIDE_CONTENT = 680;

function Cycle({ athleteId }: { athleteId: string }) {
  const { t } = useTranslation();
  const { refreshing, onRefresh, notice } = useRefresh();
  const { width, onLayout } = useMeasuredWidth();
  const overview = useCycleOverview(athleteId);
  const [form, setForm] = useState<'period' | 'reading' | FemaleCycle | null>(null);
  const { cycles, statistics } = overview;
  useRepair(athleteId, cycles);
  const isWide = width >= WIDE_CONTENT;
  const [row, half] = isWide ? [styles.row, styles.half] : [styles.column];
  const log = () => setForm('period');
  const close = () => setForm(null);
  return (
    <View style={styles.fill}>
      <RefreshFailedNotice {...notice} />
      <RefreshableScrollView {...{ refreshing, onRefresh }} contentContainerStyle={styles.content}>
        <View onLayout={onLayout} style={styles.column}>
          <PrivacyNote />
          <MedicalDisclaimerBanner type="cycle" />
          <PhaseSharingCard athleteId={athleteId} />
          <View style={row}>
            <CurrentCycleCard overview={overview} onLog={log} style={half} />
            {overview.open && <PredictionsCard overview={overview} onLog={log} style={half} />}
          </View>
          <TemperatureCard
            athleteId={athleteId}
            overview={overview}
            onAdd={() => setForm('reading')}
          />
          {(cycles.length > 0 || overview.hasReadings) && (
            <View style={row}>
              {statistics.cycle_count > 0 && (
                <CycleStatisticsCard statistics={statistics} style={half} />
              )}
              <RecentCyclesCard
                athleteId={athleteId}
                cycles={cycles}
                onEdit={setForm}
                style={half}
              />
            </View>
          )}
        </View>
      </RefreshableScrollView>
      <FloatingButton Icon={PlusIcon} label={t('cycle.logPeriod')} onPress={log} />
      {form === 'reading' ? (
        <AddBbtModal athleteId={athleteId} onClose={close} />
      ) : (
        form && (
          <LogPeriodModal
            athleteId={athleteId}
            editCycle={form === 'period' ? undefined : form}
            onClose={close}
          />
        )
      )}
    </View>
  );
}

/** Two devices may have changed neighbours; the synchronisation joins that without looking at the others. */
function useRepair(athleteId: string, cycles: readonly FemaleCycle[]): void {
  useEffect(() => {
    if (misfits(cycles).size === 0) return;
    repairCycles(athleteId).catch((error) =>
      logger.error('[FemaleCycleScreen] Failed to persist cycle repairs', error),
    );
  }, [athleteId, cycles]);
}

const styles = StyleSheet.create({
  fill: { flex: 1 },
  content: { paddingBottom: FLOATING_BUTTON_CLEARANCE },
  column: { gap: spacing.md },
  row: { flexDirection: 'row', gap: spacing.md },
  half: { flex: 1, minWidth: 0 },
});
