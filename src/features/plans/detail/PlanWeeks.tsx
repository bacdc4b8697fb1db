import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useCallback, useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import type { AthletesRoutes } from '@/shared/routes';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { RefreshFailedNotice } from '@/ui/components/RefreshFailedNotice';
import { useRefresh } from '@/ui/hooks/useRefresh';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { type OpenedSession, PlannedSessionModals } from '../logging/PlannedSessionModals';
import type { PlannedSession, TrainingPlan } from '../model/trainingPlan';
import { usePlanRights } from '../planRights';
import { PlanOverview } from './PlanOverview';
import { WeekCard } from './WeekCard';

/** The plan's overview and its weeks; a year of them is drawn only near the screen. */
export function PlanWeeks({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { notice, ...refresh } = useRefresh();
  const weeks = useMemo(
    () => [...(plan.weeks ?? [])].sort((a, b) => a.week_number - b.week_number),
    [plan.weeks],
  );
  const currentId = useCurrentWeekId(plan);
  const { openIds, toggle } = useOpenWeeks(currentId);
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canLog } = usePlanRights(plan);
  const [opened, setOpened] = useState<OpenedSession | null>(null);
  const openSession = useSteadyHandler((session: PlannedSession) =>
    setOpened({ plan, session, isLogging: canLog }),
  );
  return (
    <>
      <RefreshFailedNotice {...notice} />
      <RefreshableList
        {...refresh}
        data={weeks}
        keyExtractor={({ id }) => id}
        extraData={openIds}
        renderItem={({ item }) => (
          <WeekCard
            plan={plan}
            week={item}
            isCurrent={item.id === currentId}
            isOpen={openIds.has(item.id)}
            onToggle={toggle}
            onOpenSession={openSession}
          />
        )}
        ListHeaderComponent={
          <View style={styles.header}>
            <PlanOverview plan={plan} />
            <Text role="heading" aria-level={2} style={styles.title}>
              {t('trainingPlans.weeklySchedule')}
            </Text>
          </View>
        }
      />
      <PlannedSessionModals
        opened={opened}
        onChange={setOpened}
        onCreateDiaryEntry={(athleteId, date) =>
          navigation.navigate('DiaryEntryForm', { athleteId, date })
        }
      />
    </>
  );
}

function useCurrentWeekId(plan: TrainingPlan): string | undefined {
  // It changes at midnight.
  useToday();
  return useStore((state) => state.getCurrentWeek(plan))?.id;
}

/** The current week is open, and so is the next one when its time comes. */
function useOpenWeeks(currentId: string | undefined) {
  const [openIds, setOpenIds] = useState<ReadonlySet<string>>(new Set());
  const [openedId, setOpenedId] = useState<string>();
  if (currentId !== openedId) {
    setOpenedId(currentId);
    if (currentId) setOpenIds(new Set([...openIds, currentId]));
  }
  const toggle = useCallback((id: string) => {
    setOpenIds((ids) => {
      const next = new Set(ids);
      if (!next.delete(id)) next.add(id);
      return next;
    });
  }, []);
  return { openIds, toggle };
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { gap: spacing.md, marginBottom: spacing.sm },
    title: { ...typography.h3, color: colors.text },
  }),
);
