import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import IconCalendarWeek from '@tabler/icons-react-native/IconCalendarWeek';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { athleteName } from '@/features/athletes/model/athleteName';
import type { AthletesRoutes } from '@/shared/routes';
import { getDayOfWeekName } from '@/shared/weeks';
import { EmptyState } from '@/ui/components/EmptyState';
import { RowButton } from '@/ui/components/RowButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { TrainingPlan } from '../model/trainingPlan';
import { PlanTimeline } from './PlanTimeline';
import { ProgressCard } from './ProgressCard';
import { TodaysPlan } from './TodaysPlan';

/** How an athlete stands on a plan: what is done, what is on today, and all its weeks. */
export function PlanProgressScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { planId, athleteId } = useRoute<RouteProp<AthletesRoutes, 'PlanProgress'>>().params;
  const plan = useSeenState((state) => rowsBy(state.trainingPlans, 'id', planId)[0]);
  const athlete = useSeenState((state) => rowsBy(state.athletes, 'id', athleteId)[0]);
  if (!plan || !athlete) {
    return (
      <ScreenFrame needsNoRecords onBack={navigation.goBack}>
        <EmptyState title={t('trainingPlans.planNotFound')} />
      </ScreenFrame>
    );
  }
  return (
    <ScreenFrame
      scrolls
      athleteId={athleteId}
      title={plan.name}
      subtitle={athleteName(athlete)}
      onBack={navigation.goBack}
    >
      <PlanContent plan={plan} athleteId={athleteId} />
    </ScreenFrame>
  );
}

function PlanContent({ plan, athleteId }: { plan: TrainingPlan; athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const today = useToday();
  const weekday = t(`diary.weekdays.${getDayOfWeekName(today)}`);
  const openPlan = () => navigation.navigate('TrainingPlanDetail', { planId: plan.id });
  return (
    <View style={styles.column}>
      <ProgressCard plan={plan} />
      <Text role="heading" aria-level={2} style={styles.heading}>
        {`${t('trainingPlans.progress.today')} · ${weekday}`}
      </Text>
      <TodaysPlan plan={plan} athleteId={athleteId} />
      <Text role="heading" aria-level={2} style={styles.heading}>
        {t('trainingPlans.weeklySchedule')}
      </Text>
      <PlanTimeline plan={plan} onPress={openPlan} />
      <RowButton
        text={t('trainingPlans.progress.viewFullSchedule')}
        icon={<IconCalendarWeek size={20} color={colors.textAccent} />}
        onPress={openPlan}
      />
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    heading: { ...typography.h3, marginTop: spacing.sm, color: colors.text },
  }),
);
