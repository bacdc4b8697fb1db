import IconCalendarRepeat from '@tabler/icons-react-native/IconCalendarRepeat';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { Pressable } from '@/ui/components/Pressable';
import { useTitleRoom } from '@/ui/hooks/useTitleRoom';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { ComplianceDot } from '../compliance/ComplianceDot';
import { factsInWords, SessionFacts } from '../components/SessionFacts';
import { SessionTypeIcon } from '../components/SessionTypeIcon';
import { complianceLabelKey, getSessionCompliance, type SessionDay } from '../model/compliance';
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
  day: SessionDay;
  onOpen: () => void;
  /** Missing where the user may not move it. */
  onMove?: () => void;
}

/** A planned session in a calendar, with how it went. */
export function PlannedSessionRow({ session, completion, day, onOpen, onMove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const title = sessionTitle(t, session);
  const { letters } = useTitleRoom(title);
  const compliance = getSessionCompliance(session, completion, day);
  const isDone = completion?.status === 'completed';
  return (
    <View style={[styles.row, isDone && styles.doneRow]}>
      <View
        style={[styles.strip, { backgroundColor: getSessionCategoryColor(session.session_type) }]}
      />
      <Pressable
        role="button"
        aria-label={[
          title,
          t(complianceLabelKey(compliance)),
          ...factsInWords(t, session),
          formatTimeOfDay(session.planned_time),
        ]
          .filter(Boolean)
          .join(', ')}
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
          <SessionTypeIcon type={session.session_type} title={session.title} size={18} />
        </View>
        <View style={styles.texts}>
          <Text
            numberOfLines={3}
            android_hyphenationFrequency="full"
            style={[styles.title, letters, isDone && styles.doneTitle]}
          >
            {title}
          </Text>
          <SessionFacts session={session}>
            {session.planned_time ? (
              <Text style={styles.time}>{formatTimeOfDay(session.planned_time)}</Text>
            ) : null}
          </SessionFacts>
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
    time: { ...typography.caption, color: colors.textSecondary },
    move: { alignItems: 'center', justifyContent: 'center', width: 48 },
  }),
);
