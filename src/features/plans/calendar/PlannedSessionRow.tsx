import IconCalendarRepeat from '@tabler/icons-react-native/IconCalendarRepeat';
import IconClock from '@tabler/icons-react-native/IconClock';
import IconTarget from '@tabler/icons-react-native/IconTarget';
import type { ReactNode } from 'react';
import { useTranslation } from 'react-i18next';
import { Pressable, StyleSheet, Text, View } from 'react-native';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ComplianceDot } from '../compliance/ComplianceDot';
import { IntensityChip } from '../components/IntensityChip';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import { complianceLabelKey, getSessionCompliance } from '../model/compliance';
import type { PlanCompletion } from '../model/planCompletion';
import {
  getSessionCategoryColor,
  getSessionCategoryColorLight,
  sessionTitle,
} from '../model/sessionTypes';
import type { PlannedSession } from '../model/trainingPlan';

interface Props {
  session: PlannedSession;
  completion: PlanCompletion | undefined;
  /** The day that it lies on is over. */
  isPast: boolean;
  onOpen: () => void;
  /** Missing where the user may not move it. */
  onMove?: () => void;
}

/** A planned session in a calendar, with how it went. */
export function PlannedSessionRow({ session, completion, isPast, onOpen, onMove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const title = sessionTitle(t, session);
  const compliance = getSessionCompliance(session, completion, isPast);
  const isDone = completion?.status === 'completed';
  return (
    <View style={[styles.row, isDone && styles.doneRow]}>
      <View
        style={[styles.strip, { backgroundColor: getSessionCategoryColor(session.session_type) }]}
      />
      <Pressable
        role="button"
        aria-label={`${title}, ${t(complianceLabelKey(compliance))}`}
        onPress={onOpen}
        onLongPress={onMove}
        style={styles.session}
      >
        <View
          style={[
            styles.tile,
            { backgroundColor: getSessionCategoryColorLight(session.session_type) },
          ]}
        >
          <SessionTypeIcon type={session.session_type} size={18} />
        </View>
        <View style={styles.texts}>
          <Text numberOfLines={2} style={[styles.title, isDone && styles.doneTitle]}>
            {title}
          </Text>
          <Facts session={session} />
        </View>
        <ComplianceDot status={compliance} />
      </Pressable>
      {onMove && (
        <Pressable
          role="button"
          aria-label={`${t('trainingPlans.reschedule.title')}: ${title}`}
          onPress={onMove}
          style={styles.move}
        >
          <IconCalendarRepeat size={20} color={colors.textSecondary} />
        </Pressable>
      )}
    </View>
  );
}

function Facts({ session }: { session: PlannedSession }) {
  const styles = useStyles();
  const colors = useColors();
  const { intensity, duration_minutes, distance_km, planned_time } = session;
  const targets = targetCount(session);
  const fact = (text: string, icon?: ReactNode) => (
    <View style={styles.fact}>
      {icon}
      <Text style={styles.factText}>{text}</Text>
    </View>
  );
  return (
    <View style={styles.facts}>
      <IntensityChip compact rpe={intensity} />
      {!!duration_minutes &&
        fact(`${duration_minutes} min`, <IconClock size={14} color={colors.textSecondary} />)}
      {!!distance_km && fact(`${distance_km} km`)}
      {targets > 0 && fact(`${targets}`, <IconTarget size={14} color={colors.textSecondary} />)}
      {!!planned_time && fact(planned_time)}
    </View>
  );
}

function targetCount({ shooting_targets }: PlannedSession): number {
  const { prone_count, standing_count, targets_count } = shooting_targets ?? {};
  return (prone_count ?? 0) + (standing_count ?? 0) || (targets_count ?? 0);
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: {
      flexDirection: 'row',
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.surface,
    },
    doneRow: { opacity: 0.7 },
    strip: { width: 4 },
    session: {
      flex: 1,
      flexDirection: 'row',
      alignItems: 'center',
      gap: 12,
      minHeight: 56,
      padding: spacing.sm,
    },
    tile: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 36,
      height: 36,
      borderRadius: borderRadius.md,
    },
    texts: { flex: 1, gap: 4 },
    title: { ...typography.body, fontWeight: typography.weights.semibold, color: colors.text },
    doneTitle: { textDecorationLine: 'line-through', color: colors.textSecondary },
    facts: { flexDirection: 'row', flexWrap: 'wrap', alignItems: 'center', columnGap: spacing.sm },
    fact: { flexDirection: 'row', alignItems: 'center', gap: 4 },
    factText: { ...typography.caption, color: colors.textSecondary },
    move: { alignItems: 'center', justifyContent: 'center', width: 48 },
  }),
);
