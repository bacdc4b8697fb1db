import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { ScrollView, StyleSheet, Text, View } from 'react-native';
import { formatWeekRange, getDayOfWeek } from '@/shared/dateFormat';
import { parseDate, toDateString } from '@/shared/days';
import { getDateForDayInWeek, getWeekBoundariesByOffset } from '@/shared/weeks';
import { PeriodSwitch } from '@/ui/calendar/PeriodSwitch';
import { Card } from '@/ui/components/Card';
import { CardStrip } from '@/ui/components/CardStrip';
import { Pressable } from '@/ui/components/Pressable';
import { haptics } from '@/ui/haptics';
import { PlusIcon } from '@/ui/icons/actionIcons';
import { spokenChoice } from '@/ui/spokenChoice';
import { makeStyles } from '@/ui/theme/makeStyles';
import { useColors } from '@/ui/theme/ThemeProvider';
import { borderRadius, spacing, typography } from '@/ui/theme/tokens';
import { getEntryTypeColor } from '../icons/typeColors';
import type { DiaryEntry } from '../model/diaryEntry';
import { getPrimaryEntryType } from './primaryEntryType';

interface Props {
  entries: readonly DiaryEntry[];
  /** Any other day than "monday" stands for Sunday. */
  weekStartDay?: string;
  selectedDate?: string | null;
  onDateSelect: (date: string) => void;
  onAddEntry: (date: string) => void;
  onEntryPress?: (entry: DiaryEntry) => void;
  isTablet?: boolean;
}

const MOST_DOTS = 3;

/** The days of a week side by side, and what was written on the chosen one. Only the gallery shows it. */
export function DiaryWeekStrip(props: Props) {
  const { entries, weekStartDay = 'monday', selectedDate, onAddEntry, onEntryPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const [offset, setOffset] = useState(0);
  const weekStart = weekStartDay === 'monday' ? 'monday' : 'sunday';
  const { startDate, endDate } = getWeekBoundariesByOffset(offset, weekStart);
  const today = toDateString(new Date());
  const days = Array.from({ length: 7 }, (_, index) => {
    const date = getDateForDayInWeek(startDate, index);
    return { date, entries: entries.filter(({ entry_date }) => entry_date === date) };
  });
  const selected = days.find(({ date }) => date === selectedDate);
  return (
    <Card>
      <PeriodSwitch
        period="week"
        title={formatWeekRange(startDate, endDate)}
        subtitle={offset === 0 ? t('diary.thisWeek') : undefined}
        isLast={offset === 0}
        onMove={(weeks) => {
          haptics.light();
          setOffset(offset + weeks);
        }}
      />
      <ScrollView
        horizontal
        showsHorizontalScrollIndicator={false}
        contentContainerStyle={styles.days}
      >
        {days.map((day) => (
          <DayCard
            key={day.date}
            {...day}
            isToday={day.date === today}
            isToCome={day.date > today}
            isSelected={day.date === selectedDate}
            isTablet={props.isTablet}
            onSelect={props.onDateSelect}
            onAdd={onAddEntry}
          />
        ))}
      </ScrollView>
      {selected && (
        <View style={styles.preview}>
          {selected.entries.length === 0 ? (
            <>
              <Text style={styles.none}>{t('diary.noEntriesForDate')}</Text>
              <AddCard label={t('diary.newEntry')} onPress={() => onAddEntry(selected.date)} />
            </>
          ) : (
            <ScrollView
              horizontal
              showsHorizontalScrollIndicator={false}
              contentContainerStyle={styles.entries}
            >
              {selected.entries.map((entry) => (
                <EntryTile key={entry.id} entry={entry} onPress={onEntryPress} />
              ))}
              <AddCard onPress={() => onAddEntry(selected.date)} />
            </ScrollView>
          )}
        </View>
      )}
    </Card>
  );
}

interface DayCardProps {
  date: string;
  entries: readonly DiaryEntry[];
  isToday: boolean;
  isToCome: boolean;
  isSelected: boolean;
  isTablet?: boolean;
  onSelect: (date: string) => void;
  onAdd: (date: string) => void;
}

function DayCard(props: DayCardProps) {
  const { date, entries, isToday, isToCome, isSelected, isTablet, onSelect, onAdd } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  const weekday = getDayOfWeek(date);
  const dayOfMonth = parseDate(date).getDate();
  const primaryType = getPrimaryEntryType(entries);
  const more = entries.length - MOST_DOTS;
  return (
    <View style={[styles.day, isTablet && styles.dayTablet, isToCome && styles.toCome]}>
      <Pressable
        {...spokenChoice(isSelected)}
        aria-label={`${weekday} ${dayOfMonth}, ${t('diary.entriesCount', { count: entries.length })}`}
        disabled={isToCome}
        onPress={() => {
          haptics.light();
          onSelect(date);
        }}
        style={[styles.dayButton, isToday && styles.today, isSelected && styles.selected]}
      >
        <Text style={[styles.weekday, isSelected && styles.accent]}>{weekday}</Text>
        <Text
          style={[
            styles.number,
            isTablet && styles.numberTablet,
            (isToday || isSelected) && styles.accent,
          ]}
        >
          {dayOfMonth}
        </Text>
        <View style={styles.marks}>
          {primaryType && (
            <>
              <View style={styles.dots}>
                {entries.slice(0, MOST_DOTS).map(({ id, entry_type }) => (
                  <View
                    key={id}
                    style={[styles.dot, { backgroundColor: getEntryTypeColor(entry_type, colors) }]}
                  />
                ))}
                {more > 0 && <Text style={styles.more}>{`+${more}`}</Text>}
              </View>
              <View
                style={[styles.bar, { backgroundColor: getEntryTypeColor(primaryType, colors) }]}
              />
            </>
          )}
        </View>
      </Pressable>
      {entries.length === 0 && !isToCome && (
        <Pressable
          role="button"
          aria-label={t('common.add')}
          onPress={() => {
            haptics.light();
            onAdd(date);
          }}
          style={styles.add}
        >
          <View style={styles.plus}>
            <PlusIcon size={14} color={colors.textAccent} />
          </View>
        </Pressable>
      )}
    </View>
  );
}

function EntryTile(props: { entry: DiaryEntry; onPress?: (entry: DiaryEntry) => void }) {
  const { entry, onPress } = props;
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      disabled={!onPress}
      onPress={() => onPress?.(entry)}
      style={styles.tile}
    >
      <CardStrip color={getEntryTypeColor(entry.entry_type, colors)} />
      <Text numberOfLines={1} style={styles.weekday}>
        {t(`diary.entryTypes.${entry.entry_type}`, { defaultValue: entry.entry_type })}
      </Text>
      {entry.title ? (
        <Text numberOfLines={1} style={styles.title}>
          {entry.title}
        </Text>
      ) : null}
    </Pressable>
  );
}

function AddCard({ label, onPress }: { label?: string; onPress: () => void }) {
  const { t } = useTranslation();
  const styles = useStyles();
  const colors = useColors();
  return (
    <Pressable
      role="button"
      aria-label={label ?? t('common.add')}
      onPress={onPress}
      style={styles.addCard}
    >
      <PlusIcon size={18} color={colors.textAccent} />
      {label && <Text style={[styles.title, styles.accent]}>{label}</Text>}
    </Pressable>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    // All seven show on a phone; larger ones than a card has room for are scrolled.
    days: { flexGrow: 1, gap: 4 },
    day: { flexGrow: 1, minWidth: 38 },
    dayTablet: { minWidth: 64 },
    toCome: { opacity: 0.4 },
    dayButton: {
      alignItems: 'center',
      height: 88,
      paddingVertical: 6,
      borderWidth: 1,
      borderRadius: borderRadius.md,
      borderColor: colors.surfaceLight,
    },
    today: { borderColor: colors.textAccent },
    selected: { borderColor: colors.textAccent, backgroundColor: colors.primaryLight },
    weekday: { ...typography.label, letterSpacing: 0, color: colors.textSecondary },
    number: { ...typography.h3, color: colors.text },
    numberTablet: typography.h2,
    accent: { color: colors.textAccent },
    marks: { flex: 1, justifyContent: 'center', gap: 4 },
    dots: { flexDirection: 'row', alignItems: 'center', justifyContent: 'center', gap: 3 },
    dot: { width: 6, height: 6, borderRadius: borderRadius.full },
    more: { fontSize: 10, lineHeight: 10, color: colors.textSecondary },
    bar: { width: 24, height: 3, borderRadius: borderRadius.full },
    // It lies over the card's lower part, beside the button that selects the day.
    add: {
      position: 'absolute',
      bottom: 0,
      left: 0,
      right: 0,
      alignItems: 'center',
      justifyContent: 'center',
      height: 40,
    },
    plus: {
      alignItems: 'center',
      justifyContent: 'center',
      width: 24,
      height: 24,
      borderRadius: borderRadius.full,
      backgroundColor: colors.surfaceLight,
    },
    preview: {
      gap: spacing.sm,
      paddingTop: spacing.sm,
      borderTopWidth: 1,
      borderTopColor: colors.border,
    },
    none: { ...typography.caption, textAlign: 'center', color: colors.textSecondary },
    entries: { gap: spacing.sm },
    tile: {
      justifyContent: 'center',
      gap: 2,
      width: 160,
      minHeight: 56,
      paddingRight: 12,
      paddingLeft: spacing.md,
      overflow: 'hidden',
      borderRadius: borderRadius.md,
      backgroundColor: colors.surfaceLight,
    },
    title: { ...typography.caption, color: colors.text },
    addCard: {
      flexDirection: 'row',
      alignItems: 'center',
      justifyContent: 'center',
      gap: spacing.xs,
      minWidth: 56,
      minHeight: 48,
      borderWidth: 1,
      borderStyle: 'dashed',
      borderRadius: borderRadius.md,
      borderColor: colors.textAccent,
    },
  }),
);
