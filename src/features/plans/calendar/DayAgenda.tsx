import { type NavigationProp, useNavigation } from '@react-navigation/native';
import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text } from 'react-native';
import { rowsBy } from '@/data/rows';
import { useAthletePermissions } from '@/features/athletes/athletePermissions';
import { figureTexts } from '@/features/diary/feed/figureTexts';
import { getEntryTypeColor } from '@/features/diary/icons/typeColors';
import type { AthletesRoutes } from '@/shared/routes';
import { DayPanel, DayPanelRow } from '@/ui/calendar/DayPanel';
import { useSeenState } from '@/ui/hooks/useSeenState';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { typography } from '@/ui/theme/tokens';
import { PlannedSessionRows, type SessionOfDay, usePlannedDays } from './PlannedSessionRows';

interface Props {
  athleteId: string;
  day: string;
  onOpen: (session: SessionOfDay) => void;
  onMove: (session: SessionOfDay) => void;
}

/** What is planned for a day, and what the diary has of it. */
export function DayAgenda({ athleteId, day, onOpen, onMove }: Props) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const { navigate } = useNavigation<NavigationProp<AthletesRoutes>>();
  const { canEdit } = useAthletePermissions(athleteId);
  const [planned] = usePlannedDays(
    athleteId,
    useMemo(() => [day], [day]),
  );
  const all = useSeenState((state) => rowsBy(state.diaryEntries, 'athlete_id', athleteId));
  const entries = useMemo(() => all.filter(({ entry_date }) => entry_date === day), [all, day]);
  const heading = (text: string) => (
    <Text key={text} role="heading" aria-level={3} style={styles.heading}>
      {text}
    </Text>
  );
  return (
    <DayPanel
      day={day}
      emptyText={t('calendar.noActivityForDate')}
      addLabel={t('diary.addEntry')}
      onAdd={canEdit ? () => navigate('DiaryEntryForm', { athleteId, date: day }) : undefined}
    >
      {[
        ...(planned!.sessions.length > 0
          ? [
              heading(t('trainingPlans.plannedSessions')),
              <PlannedSessionRows key="sessions" planned={planned!} {...{ onOpen, onMove }} />,
            ]
          : []),
        ...(entries.length > 0 ? [heading(t('diary.diaryEntries'))] : []),
        ...entries.map((entry) => (
          <DayPanelRow
            key={entry.id}
            color={getEntryTypeColor(entry.entry_type, colors)}
            kind={t(`diary.entryTypes.${entry.entry_type}`, { defaultValue: entry.entry_type })}
            name={entry.title}
            details={[figureTexts(t, entry).done.join(' · ')]}
            onPress={() => navigate('DiaryEntryDetail', { athleteId, entryId: entry.id })}
          />
        )),
      ]}
    </DayPanel>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({ heading: { ...typography.label, color: colors.textSecondary } }),
);
