import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatWeekRange } from '@/shared/dateFormat';
import { addDays, parseDate } from '@/shared/days';
import type { AthletesRoutes } from '@/shared/routes';
import { getDaysOfWeek } from '@/shared/weeks';
import { PeriodSwitch } from '@/ui/calendar/PeriodSwitch';
import { Card } from '@/ui/components/Card';
import { RowButton } from '@/ui/components/RowButton';
import { ScreenFrame } from '@/ui/components/ScreenFrame';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { useToday } from '@/ui/hooks/useToday';
import { WarningIcon } from '@/ui/icons/statusIcons';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { complianceText, complianceTone } from '../model/displayTone';
import { ComplianceHeatmap } from '../reports/ComplianceHeatmap';
import { teamCompliance } from './teamCompliance';

/** How everybody who follows a plan kept to it in one week. */
export function TeamComplianceScreen() {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { navigate, goBack } = useNavigation<NavigationProp<AthletesRoutes>>();
  const today = useToday();
  /** 0 is the current week, -1 the one before. */
  const [offset, setOffset] = useState(0);
  const days = useMemo(
    () => getDaysOfWeek(addDays(parseDate(today), 7 * offset), 'monday'),
    [today, offset],
  );
  const { rows, average, attention } = useTeamCompliance(days, today);
  const tone = complianceTone(average);
  const open = (athleteId: string) => navigate('AthleteDetail', { athleteId });
  return (
    <ScreenFrame scrolls title={t('teamCompliance.title')} onBack={goBack}>
      <View style={styles.column}>
        <PeriodSwitch
          period="week"
          title={formatWeekRange(days[0]!, days[6]!)}
          subtitle={offset === 0 ? undefined : t('common.tapForCurrent')}
          isLast={offset === 0}
          onMove={(by) => setOffset(offset + by)}
          onToday={() => setOffset(0)}
        />
        <Card>
          <Text style={styles.label}>{t('teamCompliance.teamAverage')}</Text>
          <Text
            testID="team-average"
            style={[
              styles.average,
              tone === 'critical' && { color: colors.textError },
              tone === 'positive' && { color: colors.textSuccess },
            ]}
          >
            {complianceText(average)}
          </Text>
        </Card>
        <Card>
          <ComplianceHeatmap data={rows} onAthletePress={open} />
        </Card>
        {attention.length > 0 && (
          <View style={styles.attention}>
            <View style={styles.title}>
              <WarningIcon size={20} color={colors.warning} />
              <Text role="heading" aria-level={2} style={styles.titleText}>
                {t('teamCompliance.needsAttention')}
              </Text>
            </View>
            {attention.map(({ athleteId, athleteName, problem, missedDays }) => {
              const reason =
                problem === 'missed_days'
                  ? t('teamCompliance.missedMultipleDays', { count: missedDays })
                  : t('teamCompliance.lowCompliance');
              return (
                <RowButton
                  key={athleteId}
                  text={athleteName}
                  detail={reason}
                  label={`${athleteName}, ${reason}`}
                  onPress={() => open(athleteId)}
                  style={styles.athlete}
                />
              );
            })}
          </View>
        )}
      </View>
    </ScreenFrame>
  );
}

function useTeamCompliance(days: readonly string[], today: string) {
  const athletes = useSeenState((state) => state.athletes);
  const trainingPlans = useSeenState((state) => state.trainingPlans);
  const planCompletions = useSeenState((state) => state.planCompletions);
  const athleteAvailabilities = useSeenState((state) => state.athleteAvailabilities);
  return useMemo(
    () =>
      teamCompliance(
        { athletes, trainingPlans, planCompletions, athleteAvailabilities },
        days,
        today,
      ),
    [athletes, trainingPlans, planCompletions, athleteAvailabilities, days, today],
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    column: { gap: spacing.md },
    label: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    average: {
      fontSize: 40,
      fontWeight: typography.weights.bold,
      fontVariant: ['tabular-nums'],
      textAlign: 'center',
      color: colors.text,
    },
    attention: {
      gap: spacing.sm,
      padding: spacing.md,
      borderWidth: 1,
      borderRadius: borderRadius.lg,
      borderColor: colors.warning,
      backgroundColor: `${colors.warning}15`,
    },
    title: { flexDirection: 'row', alignItems: 'center', gap: spacing.sm },
    titleText: {
      ...typography.body,
      fontWeight: typography.weights.semibold,
      color: colors.textWarning,
    },
    athlete: { backgroundColor: colors.surface },
  }),
);
