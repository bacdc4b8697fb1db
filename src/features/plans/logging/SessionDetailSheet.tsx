import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { formatNumber, formatPercent } from '@/shared/formatNumber';
import { ActionButton } from '@/ui/components/ActionButton';
import { Card } from '@/ui/components/Card';
import { Figures } from '@/ui/components/Figures';
import { FormModal } from '@/ui/components/FormModal';
import { makeStyles } from '@/ui/theme/makeStyles';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { IntensityChip } from '../components/IntensityChip';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import type { PlanCompletion } from '../model/planCompletion';
import { getSessionCategoryColor, sessionTitle, sessionTypeLabel } from '../model/sessionTypes';
import type { PlannedSession } from '../model/trainingPlan';

interface Props {
  session: PlannedSession;
  completion: PlanCompletion | null;
  /** Without it the user can only read. */
  onLog?: () => void;
  onClose: () => void;
}

/** What a planned session asks for. */
export function SessionDetailSheet({ session, completion, onLog, onClose }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const { session_type: type, description, coach_notes, zones } = session;
  const color = getSessionCategoryColor(type);
  const isLogged = completion !== null && completion.status !== 'pending';
  const minutes = (value: number) => `${value} ${t('trainingPlans.sessionDetail.minutes')}`;
  return (
    <FormModal visible narrow hideSave title={sessionTitle(t, session)} onClose={onClose}>
      <View style={styles.sheet}>
        <View style={styles.header}>
          <View style={[styles.tile, { backgroundColor: `${color}22` }]}>
            <SessionTypeIcon type={type} title={session.title} size={22} />
          </View>
          <View style={styles.kind}>
            <Text style={styles.text}>{sessionTypeLabel(t, type)}</Text>
            <IntensityChip rpe={session.intensity || null} />
          </View>
        </View>
        <Facts
          facts={[
            ['plannedTime', formatTimeOfDay(session.planned_time)],
            ['duration', session.duration_minutes && minutes(session.duration_minutes)],
            ['distance', session.distance_km && `${formatNumber(session.distance_km)} km`],
          ]}
        />
        {description ? (
          <Section title={t('trainingPlans.sessionDetail.description')}>
            <Text style={styles.text}>{description}</Text>
          </Section>
        ) : null}
        {coach_notes ? (
          <Section title={t('trainingPlans.sessionDetail.coachNotes')}>
            <Text style={[styles.text, styles.notes]}>{coach_notes}</Text>
          </Section>
        ) : null}
        <Shooting session={session} />
        {zones && zones.length > 0 && (
          <Section title={t('trainingPlans.sessionDetail.zones')}>
            {zones.map(({ zone, duration_minutes }, index) => (
              <View key={index} style={styles.zone}>
                <Text style={styles.text}>{t('trainingPlans.sessionDetail.zone', { zone })}</Text>
                <Text style={styles.text}>{minutes(duration_minutes)}</Text>
              </View>
            ))}
          </Section>
        )}
        {onLog && (
          <ActionButton
            look={isLogged ? 'plain' : 'primary'}
            label={t(`trainingPlans.sessionDetail.${isLogged ? 'editLog' : 'logSession'}`)}
            onPress={onLog}
          />
        )}
      </View>
    </FormModal>
  );
}

function Shooting({ session: { shooting_targets: targets } }: { session: PlannedSession }) {
  const { t } = useTranslation();
  if (!targets) return null;
  const { prone_count, standing_count, targets_count, accuracy_goal } = targets;
  return (
    <Section title={t('trainingPlans.sessionDetail.shooting')}>
      <Facts
        facts={[
          ['prone', prone_count],
          ['standing', standing_count],
          ['targets', targets_count],
          ['accuracyGoal', accuracy_goal && formatPercent(accuracy_goal)],
        ]}
      />
    </Section>
  );
}

type FactName =
  'plannedTime' | 'duration' | 'distance' | 'prone' | 'standing' | 'targets' | 'accuracyGoal';

/** Those that the plan says something about. */
function Facts({
  facts,
}: {
  facts: [name: FactName, value: string | number | null | undefined][];
}) {
  const { t } = useTranslation();
  const figures = facts.flatMap(([name, value]) =>
    value ? { label: t(`trainingPlans.sessionDetail.${name}`), value: String(value) } : [],
  );
  if (figures.length === 0) return null;
  return (
    <Card>
      <Figures figures={figures} />
    </Card>
  );
}

function Section({ title, children }: { title: string; children: ReactNode }) {
  const styles = useStyles();
  return (
    <View style={styles.section}>
      <Text role="heading" aria-level={2} style={styles.title}>
        {title}
      </Text>
      {children}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    sheet: { gap: spacing.lg },
    header: { flexDirection: 'row', alignItems: 'center', gap: spacing.md },
    tile: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 44,
      height: 44,
      borderRadius: borderRadius.md,
    },
    kind: { flex: 1, gap: spacing.xs },
    text: { ...typography.body, color: colors.text },
    section: { gap: spacing.sm },
    title: { ...typography.label, color: colors.textSecondary },
    notes: {
      padding: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    zone: { flexDirection: 'row', justifyContent: 'space-between' },
  }),
);
