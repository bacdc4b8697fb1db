import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useStore } from '@/data/store/useStore';
import { filterLiveSessions } from '@/features/shooting/model/liveSessions';
import { useFieldStyles } from '@/ui/components/fieldStyles';
import { haptics } from '@/ui/haptics';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';
import { AttachableSession } from './AttachableSession';

interface Props {
  athleteId: string;
  /** "YYYY-MM-DD". */
  date: string;
  selectedSessionIds: readonly string[];
  onSelectionChange: (sessionIds: string[]) => void;
  /** Shows fewer targets of each. */
  compact?: boolean;
}

/** The athlete's shootings of the day, and those of another day that were chosen before it changed. */
export function SessionAttachmentPicker(props: Props) {
  const { athleteId, date, selectedSessionIds, onSelectionChange, compact = false } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const fieldStyles = useFieldStyles();
  const sessions = useStore((state) => rowsBy(state.shootingSessions, 'athlete_id', athleteId));
  const offered = useMemo(
    () =>
      filterLiveSessions(sessions).filter(
        ({ id, session_date }) => session_date === date || selectedSessionIds.includes(id),
      ),
    [sessions, date, selectedSessionIds],
  );
  const toggle = (id: string) => {
    haptics.light();
    onSelectionChange(
      selectedSessionIds.includes(id)
        ? selectedSessionIds.filter((other) => other !== id)
        : [...selectedSessionIds, id],
    );
  };
  return (
    <View style={fieldStyles.field}>
      <Text style={fieldStyles.label}>{t('diary.attachSessions')}</Text>
      {offered.length === 0 ? (
        <Text style={styles.none}>{t('diary.noSessionsAvailable')}</Text>
      ) : (
        <ScrollView
          horizontal
          showsHorizontalScrollIndicator={false}
          keyboardShouldPersistTaps="handled"
          contentContainerStyle={styles.row}
        >
          {offered.map((session) => (
            <AttachableSession
              key={session.id}
              session={session}
              isOfOtherDay={session.session_date !== date}
              isSelected={selectedSessionIds.includes(session.id)}
              maxTargets={compact ? 4 : 6}
              onPress={() => toggle(session.id)}
            />
          ))}
        </ScrollView>
      )}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    row: { gap: spacing.sm },
    none: { ...typography.caption, fontStyle: 'italic', color: colors.textSecondary },
  }),
);
