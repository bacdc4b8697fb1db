import { useState } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, Text, View } from 'react-native';
import { showLanguage } from '@/i18n';
import { isSupportedLanguage, LANGUAGE_NAMES, SUPPORTED_LANGUAGES } from '@/i18n/languages';
import {
  formatDate,
  formatDateShort,
  formatMonthYear,
  formatRelativeDate,
  formatRelativeTime,
  formatWeekdayDay,
  formatWeekRange,
} from '@/shared/dateFormat';
import { addDays } from '@/shared/days';
import { getWeekBoundaries } from '@/shared/weeks';
import { DatePickerField } from '@/ui/components/DatePickerField';
import { FilterChips } from '@/ui/components/FilterChips';
import { makeStyles } from '@/ui/theme/makeStyles';
import { spacing, typography } from '@/ui/theme/tokens';

export function DateSamples() {
  const { i18n } = useTranslation();
  const styles = useStyles();
  const [date, setDate] = useState<Date | null>(null);
  const [start, setStart] = useState(() => new Date());
  const now = new Date();
  const field = { value: date, onChange: setDate };
  const { startDate, endDate } = getWeekBoundaries(now, 'monday');
  return (
    <View>
      <FilterChips
        options={SUPPORTED_LANGUAGES.map((key) => ({ key, label: LANGUAGE_NAMES[key] }))}
        selectedKey={i18n.language}
        allowDeselect={false}
        onSelect={(language) => isSupportedLanguage(language) && void showLanguage(language)}
      />
      <View style={styles.fields}>
        <DatePickerField {...field} label="Date" required hint="The day of the race" />
        <DatePickerField
          {...field}
          label="Up to today"
          minimumDate={addDays(now, -40)}
          maximumDate={now}
        />
        <DatePickerField value={start} onChange={setStart} label="Time" mode="time" />
        <DatePickerField value={start} onChange={setStart} label="Start" mode="datetime" />
        <DatePickerField {...field} label="Missing" error="Please choose a date" />
        <DatePickerField value={start} onChange={setStart} label="Disabled" disabled />
        <View style={styles.row}>
          <DatePickerField {...field} label="Date" compact />
          <DatePickerField value={start} onChange={setStart} label="Time" mode="time" compact />
        </View>
      </View>
      {[
        formatDate(now),
        formatDateShort(now),
        formatMonthYear(now),
        formatWeekdayDay(now),
        formatWeekRange(startDate, endDate),
        formatRelativeDate(addDays(now, -1)),
        formatRelativeDate(addDays(now, 5)),
        formatRelativeTime(new Date(now.getTime() - 3 * 3_600_000)),
      ].map((text) => (
        <Text key={text} style={styles.text}>
          {text}
        </Text>
      ))}
    </View>
  );
}

const useStyles = makeStyles((colors) =>
  StyleSheet.create({
    fields: { marginTop: spacing.md },
    row: { flexDirection: 'row', gap: spacing.md, marginBottom: spacing.md },
    text: { ...typography.body, color: colors.text },
  }),
);
