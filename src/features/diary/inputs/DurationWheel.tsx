import { useMemo } from 'react';
import { useTranslation } from 'react-i18next';
import { StyleSheet, View } from 'react-native';
import { twoDigits } from '@/shared/days';
import { ValuePicker } from '@/ui/components/ValuePicker';
import { spacing } from '@/ui/theme/tokens';
import { minutesToParts, partsToMinutes } from '../model/duration';

interface Props {
  /** Minutes with fractions. */
  value: number | null | undefined;
  /** Null for no time at all. */
  onChange: (minutes: number | null) => void;
}

const MAX_MINUTES = 300;

const upTo = (last: number, label: (value: number) => string) =>
  Array.from({ length: last + 1 }, (_, value) => ({ value, label: label(value) }));
const minuteOptions = upTo(MAX_MINUTES, String);
const secondOptions = upTo(59, twoDigits);

/** A duration to the second. */
export function DurationWheel({ value, onChange }: Props) {
  const { t } = useTranslation();
  const { minutes, seconds } = minutesToParts(value);
  // An imported workout may have been longer.
  const options = useMemo(
    () =>
      minutes > MAX_MINUTES
        ? [...minuteOptions, { value: minutes, label: String(minutes) }]
        : minuteOptions,
    [minutes],
  );
  return (
    <View style={styles.row}>
      <ValuePicker
        label={t('diary.minutesShort')}
        options={options}
        value={minutes}
        onChange={(picked) => onChange(partsToMinutes(picked, seconds))}
        testID="duration-wheel-minutes"
      />
      <ValuePicker
        label={t('diary.secondsShort')}
        options={secondOptions}
        value={seconds}
        onChange={(picked) => onChange(partsToMinutes(minutes, picked))}
        testID="duration-wheel-seconds"
      />
    </View>
  );
}

const styles = StyleSheet.create({ row: { flexDirection: 'row', gap: spacing.md } });
