import {
  type NavigationProp,
  type RouteProp,
  useNavigation,
  useRoute,
} from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { useStore } from '@/data/store/useStore';
import { AthleteSearch } from '@/features/events/AthleteSearch';
import { type AthleteQuery, findAthletes } from '@/features/events/findAthletes';
import { formatWeekdayDate } from '@/shared/dateFormat';
import type { AthletesRoutes } from '@/shared/routes';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { ContentColumn } from '@/ui/components/ContentColumn';
import { EmptyState } from '@/ui/components/EmptyState';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { AthletesIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing, typography } from '@/ui/theme/tokens';
import type { TrainingPlan } from '../model/trainingPlan';
import { AthleteToAssign } from './AthleteToAssign';
import { usePlanAssignment } from './usePlanAssignment';

/** Gives a plan to one athlete or to a whole squad. */
export function AssignPlanScreen() {
  const { t } = useTranslation();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { planId } = useRoute<RouteProp<AthletesRoutes, 'AssignPlan'>>().params;
  const plan = useStore((state) => state.getPlanById(planId));
  return (
    <ScreenFrame title={t('trainingPlans.assign.title')} needsNoRecords onBack={navigation.goBack}>
      {plan ? (
        <AthletesToAssign plan={plan} />
      ) : (
        <EmptyState title={t('trainingPlans.planNotFound')} />
      )}
    </ScreenFrame>
  );
}

function AthletesToAssign({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { goBack } = useNavigation();
  const { athleteId } = useRoute<RouteProp<AthletesRoutes, 'AssignPlan'>>().params;
  const { athletes, rows, count, firstDays, isBusy, toggle, setStartDate, assign } =
    usePlanAssignment(plan.id, athleteId, goBack);
  const athleteTeams = useStore((state) => state.athleteTeams);
  const [query, setQuery] = useState<AthleteQuery>({ search: '', teamId: null });
  const found = useMemo(
    () => findAthletes(athletes, athleteTeams, query),
    [athletes, athleteTeams, query],
  );
  return (
    <>
      <RefreshableList
        data={found}
        extraData={rows}
        keyExtractor={({ id }) => id}
        renderItem={({ item }) => (
          <AthleteToAssign
            athlete={item}
            row={rows[item.id]}
            onToggle={toggle}
            onStartDate={setStartDate}
          />
        )}
        ListHeaderComponent={
          <View style={styles.header}>
            <PlanSummary plan={plan} />
            <View style={styles.heading}>
              <AthletesIcon size={20} color={colors.textSecondary} />
              <Text role="heading" aria-level={2} style={styles.title}>
                {t('trainingPlans.assign.selectAthletes')}
              </Text>
              <QuietBadge text={String(count)} />
            </View>
            {athletes.length > 0 && (
              <AthleteSearch athletes={athletes} query={query} onChange={setQuery} />
            )}
          </View>
        }
        ListEmptyComponent={
          <EmptyState
            title={t(athletes.length > 0 ? 'events.noAthletesMatch' : 'diary.templates.noAthletes')}
          />
        }
      />
      <ContentColumn style={styles.footer}>
        <Text style={styles.quiet}>
          {t('trainingPlans.startsOnHint', { date: firstDays.map(formatWeekdayDate).join(' · ') })}
        </Text>
        <ActionButton
          label={t('trainingPlans.assign.assignCount', { count })}
          disabled={count === 0}
          isBusy={isBusy}
          onPress={assign}
        />
      </ContentColumn>
    </>
  );
}

function PlanSummary({ plan }: { plan: TrainingPlan }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { name, description, type, weeks = [] } = plan;
  const length = t('trainingPlans.weekCount', { count: weeks.length });
  return (
    <Card>
      <Text style={styles.name}>{name}</Text>
      {description ? (
        <Text numberOfLines={2} style={styles.quiet}>
          {description}
        </Text>
      ) : null}
      <Text style={styles.quiet}>
        {`${length} • ${t(`trainingPlans.types.${type}`, { defaultValue: type })}`}
      </Text>
    </Card>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { gap: spacing.md, marginBottom: spacing.sm },
    heading: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    name: { ...typography.h3, color: colors.text },
    quiet: { ...typography.caption, color: colors.textSecondary },
    footer: { gap: spacing.sm, paddingVertical: spacing.sm },
  }),
);
