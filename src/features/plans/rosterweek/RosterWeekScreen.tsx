import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { memo, useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { athleteName } from '@/features/athletes/model/athleteName';
import { formatLongDay, getDayOfWeek } from '@/shared/dateFormat';
import type { AthletesRoutes } from '@/shared/routes';
import { getDaysOfWeek } from '@/shared/weeks';
import { EmptyState } from '@/ui/components/EmptyState';
import { Pressable } from '@/ui/components/Pressable';
import { RefreshableList } from '@/ui/components/RefreshableList';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useSteadyHandler } from '@/ui/hooks/useSteadyHandler';
import { useToday } from '@/ui/hooks/useToday';
import { CalendarIcon } from '@/ui/icons/areaIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ComplianceDot } from '../compliance/ComplianceDot';
import { complianceLabelKey } from '../model/compliance';
import { hasWithheldPlans, type RosterWeekRow, rosterWeek } from './rosterWeek';

/** How the current week goes for every athlete who follows a plan. */
export function RosterWeekScreen() {
  const { t } = useTranslation();
  const colors = useColors();
  const { navigate, goBack } = useNavigation<NavigationProp<AthletesRoutes>>();
  const athletes = useSeenState((state) => state.athletes);
  const trainingPlans = useSeenState((state) => state.trainingPlans);
  const planCompletions = useSeenState((state) => state.planCompletions);
  const athleteAvailabilities = useSeenState((state) => state.athleteAvailabilities);
  const today = useToday();
  const days = useMemo(() => getDaysOfWeek(today, 'monday'), [today]);
  const rows = useMemo(
    () =>
      rosterWeek({ athletes, trainingPlans, planCompletions, athleteAvailabilities }, days, today),
    [athletes, trainingPlans, planCompletions, athleteAvailabilities, days, today],
  );
  const openCalendar = useSteadyHandler((athleteId: string) =>
    navigate('AthletePlanCalendar', { athleteId }),
  );
  return (
    <ScreenFrame title={t('trainingPlans.roster.title')} onBack={goBack}>
      {rows.length === 0 ? (
        <EmptyState
          icon={<CalendarIcon size={48} color={colors.textSecondary} />}
          title={t(
            hasWithheldPlans({ athletes, trainingPlans }, today)
              ? 'trainingPlans.roster.withheld'
              : 'trainingPlans.roster.empty',
          )}
        />
      ) : (
        <RefreshableList
          data={rows}
          keyExtractor={({ athlete }) => athlete.id}
          ListHeaderComponent={<WeekHead days={days} today={today} />}
          stickyHeaderIndices={[0]}
          renderItem={({ item }) => (
            <AthleteWeek row={item} days={days} today={today} onPress={openCalendar} />
          )}
        />
      )}
    </ScreenFrame>
  );
}

interface WeekProps {
  days: readonly string[];
  today: string;
}

function WeekHead({ days, today }: WeekProps) {
  // Its days are in the user's language.
  useTranslation();
  const styles = useStyles();
  return (
    <View style={[styles.row, styles.head]}>
      <View style={styles.name} />
      {days.map((day) => {
        const style = [styles.weekday, day === today && styles.todayText];
        return (
          <View
            key={day}
            role="img"
            aria-label={formatLongDay(day)}
            style={[styles.cell, day === today && styles.today, styles.firstOfColumn]}
          >
            <Text style={style}>{getDayOfWeek(day).slice(0, 2)}</Text>
            <Text style={style}>{day.slice(-2)}</Text>
          </View>
        );
      })}
    </View>
  );
}

interface RowProps extends WeekProps {
  row: RosterWeekRow;
  onPress: (athleteId: string) => void;
}

const AthleteWeek = memo(function AthleteWeek({ row, days, today, onPress }: RowProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { athlete, days: statuses } = row;
  const spoken = statuses.flatMap((status, index) =>
    status ? `${getDayOfWeek(days[index])}: ${t(complianceLabelKey(status))}` : [],
  );
  return (
    <Pressable
      role="button"
      aria-label={[athleteName(athlete), ...spoken].join(', ')}
      onPress={() => onPress(athlete.id)}
      style={[styles.row, styles.athlete]}
    >
      <Text numberOfLines={2} style={[styles.name, styles.nameText]}>
        {athleteName({ ...athlete, lastname: athlete.lastname?.charAt(0) })}
      </Text>
      {statuses.map((status, index) => (
        <View key={days[index]} style={[styles.cell, days[index] === today && styles.today]}>
          {status ? <ComplianceDot status={status} size={18} /> : <View style={styles.rest} />}
        </View>
      ))}
    </Pressable>
  );
});

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { flexDirection: 'row' },
    head: { backgroundColor: colors.background },
    athlete: { borderTopWidth: StyleSheet.hairlineWidth, borderTopColor: colors.border },
    name: { width: 110, alignSelf: 'center', paddingRight: spacing.sm },
    nameText: { ...typography.body, color: colors.text },
    // Seven of them share what the names leave, so that the whole week is seen on any phone.
    cell: { flex: 1, alignItems: 'center', justifyContent: 'center', minHeight: 48 },
    today: { backgroundColor: colors.primaryLight },
    firstOfColumn: {
      borderTopLeftRadius: borderRadius.md,
      borderTopRightRadius: borderRadius.md,
    },
    weekday: { ...typography.small, textTransform: 'uppercase', color: colors.textSecondary },
    todayText: { fontWeight: typography.weights.bold, color: colors.textAccent },
    rest: {
      width: 6,
      height: 6,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
  }),
);
