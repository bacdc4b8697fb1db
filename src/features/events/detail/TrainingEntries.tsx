import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { rowsBy } from '@/data/rows';
import { athleteName } from '@/features/athletes/model/athleteName';
import { figureTexts } from '@/features/diary/feed/figureTexts';
import { entriesOfEvent } from '@/features/diary/model/entryEventIds';
import { formatDateShort } from '@/shared/dateFormat';
import type { ScreenRoutes } from '@/shared/routes';
import { CollapsibleSection } from '@/ui/components/CollapsibleSection';
import { QuietBadge } from '@/ui/components/QuietBadge';
import { RowButton } from '@/ui/components/RowButton';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

/** What the diaries tell of the event; nothing without any entry. */
export function TrainingEntries({ eventId }: { eventId: string }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const navigation = useNavigation<NavigationProp<ScreenRoutes>>();
  const diary = useSeenState((state) => state.diaryEntries);
  const athletes = useSeenState((state) => state.athletes);
  const entries = useMemo(() => entriesOfEvent(diary, eventId), [diary, eventId]);
  if (entries.length === 0) return null;
  return (
    <CollapsibleSection
      defaultCollapsed
      sectionId="eventDetail.diary"
      title={t('events.trainingEntries')}
      badge={<QuietBadge text={`${entries.length}`} />}
      style={styles.section}
    >
      <View style={styles.rows}>
        {entries.map((entry) => {
          const { id, athlete_id, activity_type: activity, entry_type: type } = entry;
          const [athlete] = rowsBy(athletes, 'id', athlete_id);
          const name = activity
            ? t(`diary.activityTypes.${activity}`, { defaultValue: activity })
            : t(`diary.entryTypes.${type}`, { defaultValue: type });
          const details = [athlete && athleteName(athlete), ...figureTexts(t, entry).done];
          return (
            <RowButton
              key={id}
              text={entry.title || name}
              detail={details.filter(Boolean).join(' · ')}
              onPress={() =>
                navigation.navigate('DiaryEntryDetail', { entryId: id, athleteId: athlete_id })
              }
            >
              <Text style={styles.day}>{formatDateShort(entry.entry_date)}</Text>
            </RowButton>
          );
        })}
      </View>
    </CollapsibleSection>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    section: { marginTop: spacing.md },
    rows: { gap: spacing.sm },
    day: { ...typography.caption, color: colors.textSecondary },
  }),
);
