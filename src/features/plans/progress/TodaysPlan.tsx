import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import type { AthletesRoutes } from '@/shared/routes';
import { Card } from '@/ui/components/Card';
import { useToday } from '@/ui/hooks/useToday';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { SessionCompletionModal } from '../logging/SessionCompletionModal';
import { plannedSessionsOn } from '../model/activePlan';
import type { PlannedSession, TrainingPlan } from '../model/trainingPlan';
import { usePlanRights } from '../planRights';
import { TodaysSessionCard } from './TodaysSessionCard';

/** What the plan asks for today; an open session is logged by a press. */
export function TodaysPlan({ plan, athleteId }: { plan: TrainingPlan; athleteId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canLog } = usePlanRights(plan);
  const [logged, setLogged] = useState<PlannedSession | null>(null);
  const sessions = plannedSessionsOn(plan, useToday());
  return (
    <View style={styles.list}>
      {sessions.length === 0 && (
        <Card>
          <Text style={styles.text}>{t('trainingPlans.progress.noSessionsToday')}</Text>
        </Card>
      )}
      {sessions.map((session) => (
        <TodaysSessionCard
          key={session.id}
          session={session}
          onLog={canLog ? () => setLogged(session) : undefined}
          onOpenEntry={(entryId) => navigation.navigate('DiaryEntryDetail', { entryId, athleteId })}
        />
      ))}
      {logged && (
        <SessionCompletionModal
          plan={plan}
          session={logged}
          onClose={() => setLogged(null)}
          onCreateDiaryEntry={(id, date) =>
            navigation.navigate('DiaryEntryForm', { athleteId: id, date })
          }
        />
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    list: { gap: spacing.sm },
    text: { ...typography.body, color: colors.textSecondary },
  }),
);
