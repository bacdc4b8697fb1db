import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { AthletesRoutes } from '@/app/shared/routes';
import { Card } from '@/ui/components/Card';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { plannedSessionsOn } from '../model/activePlan';
import type { TrainingPlan } from '../model/trainingPlan';
import { TodaysSessionCard } from './TodaysSessionCard';

/** What the plan asks for today. */
export function TodaysPlan({ plan, athleteId }: { plan: TrainingPlan; athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const sessions = plannedSessionsOn(plan, useToday());
  if (sessions.length === 0) {
    return (
      <Card>
        <Text style={styles.text}>{t('trainingPlans.progress.noSessionsToday')}</Text>
      </Card>
    );
  }
  return (
    <View style={styles.list}>
      {sessions.map((session) => (
        <TodaysSessionCard
          key={session.id}
          session={session}
          onOpenEntry={(entryId) => navigation.navigate('DiaryEntryDetail', { entryId, athleteId })}
        />
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    list: { gap: spacing.sm },
    text: { ...typography.body, color: colors.textSecondary },
  }),
);
