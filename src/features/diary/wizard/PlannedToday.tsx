import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { SessionTypeIcon } from '@/features/plans/components/SessionTypeIcon';
import { getSessionCategoryColor, sessionTitle } from '@/features/plans/model/sessionTypes';
import type { PlannedSession } from '@/features/plans/model/trainingPlan';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { useToday } from '@/ui/hooks/useToday';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { sessionsWithoutResult } from '../model/plannedCheckIns';
import { type QuickCardEntry, togglePlanned } from '../model/quickCardEntry';
import { usePlanRecords } from '../usePlanRecords';

interface Props {
  athleteId: string;
  entry: QuickCardEntry;
  setEntry: (entry: QuickCardEntry) => void;
}

/** What the plan has for today: a tap fills it in, and has the entry complete it. */
export function PlannedToday({ athleteId, entry, setEntry }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const today = useToday();
  const records = usePlanRecords();
  const sessions = useMemo(
    () => sessionsWithoutResult(records, athleteId, today).slice(0, 3),
    [records, athleteId, today],
  );
  const [isHidden, setIsHidden] = useState(false);
  if (isHidden || sessions.length === 0) return null;
  return (
    <View style={fieldStyles.field}>
      <View style={styles.header}>
        <Text style={fieldStyles.label}>{t('common.today')}</Text>
        <Pressable role="button" onPress={() => setIsHidden(true)} style={styles.hide}>
          <Text style={styles.hideText}>{t('common.hide')}</Text>
        </Pressable>
      </View>
      {sessions.map((session) => (
        <SessionChip
          key={session.id}
          session={session}
          isLinked={session.id === entry.planned?.id}
          onPress={() => setEntry(togglePlanned(entry, session))}
        />
      ))}
      {entry.planned && <Text style={styles.linked}>{t('diary.quickEntry.linkedToSession')}</Text>}
    </View>
  );
}

interface ChipProps {
  session: PlannedSession;
  isLinked: boolean;
  onPress: () => void;
}

function SessionChip({ session, isLinked, onPress }: ChipProps) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { session_type: type, duration_minutes: minutes } = session;
  const color = getSessionCategoryColor(type);
  return (
    <Pressable
      {...spokenChoice(isLinked)}
      onPress={() => {
        haptics.light();
        onPress();
      }}
      style={[styles.session, isLinked && { borderColor: color, backgroundColor: `${color}25` }]}
    >
      <SessionTypeIcon
        type={type}
        title={session.title}
        size={16}
        color={isLinked ? undefined : colors.textSecondary}
      />
      <View style={styles.texts}>
        <Text numberOfLines={1} style={styles.title}>
          {sessionTitle(t, session)}
        </Text>
        {minutes ? (
          <Text style={styles.minutes}>{`${minutes} ${t('diary.minutesShort')}`}</Text>
        ) : null}
      </View>
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    header: { flexDirection: 'row', alignItems: 'center', justifyContent: 'space-between' },
    hide: { justifyContent: 'center', minHeight: 44, paddingHorizontal: spacing.sm },
    hideText: { ...typography.caption, color: colors.textAccent },
    session: {
      flexDirection: 'row',
      alignItems: 'center',
      gap: spacing.sm,
      minHeight: 52,
      paddingHorizontal: spacing.md,
      paddingVertical: spacing.xs,
      borderWidth: 2,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
    },
    texts: { flex: 1 },
    title: { ...typography.body, color: colors.text },
    minutes: { ...typography.caption, color: colors.textSecondary },
    linked: { ...typography.caption, fontStyle: 'italic', color: colors.textAccent },
  }),
);
