import { useMemo, useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { formatTimeOfDay } from '@/shared/dateFormat';
import { toDateString } from '@/shared/days';
import { DayPanel, DayPanelRow } from '@/ui/calendar/DayPanel';
import { MonthCalendar } from '@/ui/calendar/MonthCalendar';
import { useColors } from '@/ui/theme/ThemeProvider';
import { spacing } from '@/ui/theme/tokens';
import { getEntryTypeColor, getEntryTypeColors } from '../icons/typeColors';
import type { DiaryEntry, EntryType } from '../model/diaryEntry';
import { entriesByDay } from './entriesByDay';

interface Props {
  entries: readonly DiaryEntry[];
  onSelectDate?: (date: string) => void;
  onSelectEntry: (entry: DiaryEntry) => void;
  /** Missing where the user may not write. */
  onCreateEntry?: (date: string) => void;
}

/** A month with a dot for each kind of entry on a day, and the entries of the chosen day. */
export function DiaryCalendarView(props: Props) {
  const { entries, onSelectDate, onSelectEntry, onCreateEntry } = props;
  const { t } = useTranslation();
  const colors = useColors();
  const [month, setMonth] = useState(() => toDateString(new Date()).slice(0, 7));
  const [chosenDay, setChosenDay] = useState<string | null>(null);
  const byDay = useMemo(() => entriesByDay(entries), [entries]);
  const marks = useMemo(() => {
    const colorsOf = (ofDay: readonly DiaryEntry[]) =>
      [...new Set(ofDay.map(({ entry_type }) => entry_type))].map((type) =>
        getEntryTypeColor(type, colors),
      );
    return new Map(
      [...byDay].map(([day, ofDay]) => [
        day,
        { colors: colorsOf(ofDay), about: t('diary.entriesCount', { count: ofDay.length }) },
      ]),
    );
  }, [byDay, colors, t]);
  return (
    <View style={styles.column}>
      <MonthCalendar
        marks={marks}
        month={month}
        chosenDay={chosenDay}
        onMonth={(next, day) => {
          setMonth(next);
          setChosenDay(day);
        }}
        onDay={(day) => {
          setChosenDay(day);
          onSelectDate?.(day);
        }}
        legend={Object.entries(getEntryTypeColors(colors)).map(([type, color]) => ({
          color,
          label: t(`diary.entryTypes.${type as EntryType}`),
        }))}
      />
      {chosenDay && (
        <DayPanel
          day={chosenDay}
          emptyText={t('diary.noEntriesForDate')}
          addLabel={t('diary.newEntry')}
          onAdd={onCreateEntry && (() => onCreateEntry(chosenDay))}
        >
          {(byDay.get(chosenDay) ?? []).map((entry) => (
            <DayPanelRow
              key={entry.id}
              color={getEntryTypeColor(entry.entry_type, colors)}
              kind={t(`diary.entryTypes.${entry.entry_type}`, { defaultValue: entry.entry_type })}
              name={entry.title}
              details={[formatTimeOfDay(entry.entry_time)]}
              onPress={() => onSelectEntry(entry)}
            />
          ))}
        </DayPanel>
      )}
    </View>
  );
}

const styles = StyleSheet.create({ column: { gap: spacing.lg } });
