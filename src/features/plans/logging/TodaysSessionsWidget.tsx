import IconMoon from '@tabler/icons-react-native/IconMoon';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { currentAvailabilityIn } from '@/features/health/model/availability';
import { EmptyState } from '@/ui/components/EmptyState';
import { Pressable } from '@/ui/components/Pressable';
import { usePart } from '@/ui/hooks/usePart';
import { useToday } from '@/ui/hooks/useToday';
import { ChevronRightIcon } from '@/ui/icons/arrowIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import { isTrainedStatus } from '../model/planCompletion';
import { type PlannedToday, todaysSessions } from '../model/todaysSessions';
import type { TrainingPlan } from '../model/trainingPlan';
import type { OpenedSession } from './PlannedSessionModals';
import { TodaysSessionRow } from './TodaysSessionRow';

interface Props {
  /** Without it the sessions of all athletes show, with their names. */
  athleteId?: string;
  onViewAllPress?: () => void;
  /** As a section of another card. */
  embedded?: boolean;
}

/** The home screen shows without them. */
const loadModals = () => import('./PlannedSessionModals');

/** What is planned for today, to be ticked off; nothing while no plan runs. Whoever is ill sees what they trained before. */
export function TodaysSessionsWidget({ athleteId, onViewAllPress, embedded = false }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const today = useToday();
  const plans = useStore((state) =>
    athleteId ? rowsBy(state.trainingPlans, 'athlete_id', athleteId) : state.trainingPlans,
  );
  const availabilities = useStore((state) => state.athleteAvailabilities);
  const completions = useStore((state) => state.planCompletions);
  const planned = useMemo(() => {
    const isAway = ({ athlete_id }: TrainingPlan) =>
      currentAvailabilityIn(availabilities, athlete_id ?? '', today) !== null;
    const isTrained = ({ session }: PlannedToday) =>
      isTrainedStatus(rowsBy(completions, 'planned_session_id', session.id)[0]?.status);
    const present = plans.filter((plan) => !isAway(plan));
    const trained = todaysSessions(plans.filter(isAway), today)?.filter(isTrained) ?? [];
    const due = todaysSessions(present, today);
    return trained.length > 0 ? [...trained, ...(due ?? [])] : due;
  }, [plans, availabilities, completions, today]);
  const [opened, setOpened] = useState<OpenedSession | null>(null);
  const modals = usePart('TodaysSessionsWidget', opened !== null, loadModals, () =>
    setOpened(null),
  );
  return (
    <>
      {planned && (
        <View style={embedded ? styles.section : styles.widget}>
          <View style={styles.header}>
            <Text role="heading" aria-level={2} style={embedded ? styles.smallTitle : styles.title}>
              {t('trainingPlans.progress.today')}
            </Text>
            {onViewAllPress && (
              <Pressable role="button" onPress={onViewAllPress} style={styles.viewAll}>
                <Text style={styles.viewAllText}>{t('common.viewAll')}</Text>
                <ChevronRightIcon size={16} color={colors.textAccent} />
              </Pressable>
            )}
          </View>
          {planned.map(({ plan, session }) => (
            <TodaysSessionRow
              key={session.id}
              plan={plan}
              session={session}
              namesAthlete={!athleteId}
              embedded={embedded}
              onOpen={(isLogging) => setOpened({ plan, session, isLogging })}
            />
          ))}
          {planned.length === 0 && <DayOfRest embedded={embedded} />}
        </View>
      )}
      {/* Apart from the list: a form that is open outlives the plan, and midnight. */}
      {modals && <modals.PlannedSessionModals opened={opened} onChange={setOpened} />}
    </>
  );
}

function DayOfRest({ embedded }: { embedded: boolean }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return embedded ? (
    <View style={styles.rest}>
      <IconMoon size={18} color={colors.textSecondary} />
      <Text style={styles.restText}>{t('home.restDay')}</Text>
    </View>
  ) : (
    <EmptyState
      icon={<IconMoon size={40} color={colors.textSecondary} />}
      title={t('trainingPlans.progress.noSessionsToday')}
      description={t('home.restDay')}
    />
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    widget: { gap: spacing.sm },
    section: {
      gap: spacing.sm,
      paddingTop: spacing.sm,
      borderTopWidth: 1,
      borderTopColor: colors.border,
    },
    header: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'space-between',
      gap: spacing.sm,
    },
    title: { ...typography.h3, color: colors.text },
    smallTitle: { ...typography.label, color: colors.textSecondary },
    // High enough for a thumb, without moving the title away from its rows.
    viewAll: {
      flexDirection: 'row',
      alignItems: 'center',
      minHeight: 44,
      marginVertical: -spacing.sm,
      paddingLeft: spacing.md,
    },
    viewAllText: { ...typography.caption, color: colors.textAccent },
    rest: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    restText: { ...typography.caption, color: colors.textSecondary },
  }),
);
